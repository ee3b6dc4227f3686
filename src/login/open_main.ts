import { AppRouter } from '../app/router/app_router'
import { OneKeyLoginBridge } from '../channels/one_key_login_bridge'
import { nativeLogInfo } from '../platform/log'
import type { PageContext } from '../platform/pages/page_state'

/** Leaves the login page for the home page. */
export function openMain(context: PageContext, log: string): void {
  nativeLogInfo(log)
  OneKeyLoginBridge.clearPreLoginCache()
  AppRouter.resetToMain(context)
}
