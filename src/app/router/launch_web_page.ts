import { type LaunchOptions, WebPageLauncher } from '../../channels/web_page_launcher'
import { logInfo } from '../../platform/log'
import type { PageContext } from '../../platform/page_state'
import { showToast } from '../../ui/dialogs/toast'

/** Opens an address that the host can show as a web page; any other opens nothing. A failing host is told to the user. */
export async function launchWebPage(
  context: PageContext,
  url: string | null | undefined,
  options: LaunchOptions,
): Promise<void> {
  if (!url) return
  try {
    if (await WebPageLauncher.canLaunch(url)) await WebPageLauncher.launch(url, options)
  } catch (error) {
    logInfo(`lorvan == web page: ${error}`)
    showToast('页面打开失败，请稍后再试', context)
  }
}
