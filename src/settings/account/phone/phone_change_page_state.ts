/*
 * Decides whether the user may go on from the bound phone to another one, by the mayChange flag
 * that the opener passed in. The flag is not checked again with the service.
 */
import { AppRouter } from '../../../app/router/app_router'
import type { PageValues } from '../../../app/router/pages'
import { AppEventBus } from '../../../base/app_event_bus'
import { PhoneBoundEvent } from '../../../base/events'
import { type PageContext, PageState } from '../../../platform/pages/page_state'
import { showToast } from '../../../ui/dialogs/toast'

export class PhoneChangePageState extends PageState {
  constructor(
    parent: PageState | PageContext,
    readonly options: PageValues['changePhone'],
  ) {
    super(parent)
  }

  protected override start(): void {
    // This page lies beneath those that do the change, so it learns of the result by the event.
    this.on(AppEventBus, PhoneBoundEvent, () => this.context.route.close())
  }

  readonly startChange = (): void => {
    const { phone, mayChange } = this.options
    if (mayChange) AppRouter.openPage(this.context, 'verifyPhone', { phone })
    else showToast('每30个自然日只能更换一次手机号', this.context)
  }
}
