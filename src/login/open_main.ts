import { AppRouter } from '../app/router/app_router'
import { nativeLogInfo } from '../base/log'
import { OneKeyLoginBridge } from '../channels/one_key_login_bridge'
import type { PageContext } from '../platform/page_state'

/** Leaves the login page for the home page. */
export function openMain(context: PageContext, log: string): void {
  nativeLogInfo(log)
  OneKeyLoginBridge.clearPreLoginCache()
  AppRouter.resetToMain(context)
}
