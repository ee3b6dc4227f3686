import { createElement } from 'react'
import { upgradeShownKeyForToday } from '../base/utils/common_util'
import { openAppStoreDetailPage } from '../channels/base_channel'
import { askUntilHeard } from '../net/service_reply'
import type { VersionPopupInfo } from '../net/settings/version_popup_info'
import { VersionPopupNetManager } from '../net/settings/version_popup_net_manager'
import { checkConnectivity } from '../platform/host/connectivity'
import type { Wait } from '../platform/lifetime'
import { logInfo } from '../platform/log'
import type { PageContext } from '../platform/pages/page_state'
import { dialogRoute } from '../platform/pages/route'
import { settingsStore } from '../platform/storage/settings_store'
import { showToast } from '../ui/dialogs/toast'

const FORCED = 1

/** Announces a new version: a forced update at every start, another one once a day. One instance is registered. */
export class UpgradeController {
  /** The announcement fetched last. */
  info: VersionPopupInfo | null = null

  get isForced(): boolean {
    return this.info?.typ === FORCED
  }

  /** What is new, line by line. */
  get noteLines(): string[] {
    return this.info?.content?.split('|') ?? []
  }

  /** A start without network must not miss a forced update. */
  async fetchPopup(wait: Wait): Promise<VersionPopupInfo | null> {
    const reply = await askUntilHeard(wait, VersionPopupNetManager.fetchPopup)
    return reply.accepted ? reply.record.data : null
  }

  async shouldShow(wait: Wait): Promise<boolean> {
    this.info = await this.fetchPopup(wait)
    if (!this.info?.version || !this.info.content) return false
    return this.isForced || !(await this.wasShownToday())
  }

  async wasShownToday(): Promise<boolean> {
    return (await settingsStore.getBool(upgradeShownKeyForToday())) === true
  }

  async markShownToday(): Promise<void> {
    await settingsStore.set(upgradeShownKeyForToday(), true)
  }

  /** The dialog stays: a forced update has no other way on, so that the user is told when the store does not open. */
  async openStore(context: PageContext): Promise<void> {
    try {
      await openAppStoreDetailPage()
    } catch (error) {
      logInfo(`lorvan == app store: ${error}`)
      showToast('应用商店打开失败，请稍后再试', context)
    }
  }

  /** Completes when the dialog has been closed. */
  async show(context: PageContext): Promise<void> {
    const [{ UpgradeDialog }, connectivity] = await Promise.all([
      import('./upgrade_dialog'),
      checkConnectivity(),
    ])
    if (!(this.isForced ? context.mounted : context.isInFront)) return
    void this.markShownToday()
    const route = dialogRoute({
      build: () => createElement(UpgradeDialog, { controller: this, onWifi: connectivity === 'wifi' }),
      barrierColor: 'rgba(0, 0, 0, 0.2)',
      barrierDismissible: false,
      mustBeAnswered: this.isForced,
      comesByItself: true,
    })
    await context.navigator.push(route).closed
  }
}
