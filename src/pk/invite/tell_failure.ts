import type { ServiceFailure } from '../../net/service_reply'
import type { PageContext } from '../../platform/page_state'
import { showToast } from '../../ui/dialogs/toast'

/** Why nothing came of a request about links. */
export function tellFailure({ text, message }: ServiceFailure, context: PageContext): void {
  showToast(text && (message || '未知异常'), context)
}
