import { askService, type ServiceReply } from '../service_reply'
import { VersionPopupReply } from './version_popup_info'

export class VersionPopupNetManager {
  /** The new version to announce. The record's `data` is null when there is none. */
  static fetchPopup(): Promise<ServiceReply<VersionPopupReply>> {
    return askService('get', 'ADMIN_VERSION_POPUP', VersionPopupReply)
  }
}
