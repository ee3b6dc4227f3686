import { type LaunchOptions, WebPageLauncher } from '../../channels/web_page_launcher'
import { logInfo } from '../../platform/log'
import type { PageContext } from '../../platform/page_state'
import { showToast } from '../../ui/dialogs/toast'

/**
 * Opens an address in the host's web page. The user is told when it does not open: a tap must not end in silence. Over
 * whoever has left the page meanwhile nothing comes up.
 */
export async function launchWebPage(
  context: PageContext,
  url: string | null | undefined,
  options: LaunchOptions,
): Promise<void> {
  if (!url) return
  try {
    const canLaunch = await WebPageLauncher.canLaunch(url)
    if (!context.mounted) return
    if (canLaunch && (await WebPageLauncher.launch(url, options))) return
  } catch (error) {
    logInfo(`lorvan == web page: ${error}`)
  }
  tellUnopened(context)
}

export function tellUnopened(context: PageContext): void {
  showToast('页面打开失败，请稍后再试', context)
}
