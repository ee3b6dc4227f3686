import { IdentifyBridge, type Identity } from '../../channels/identify_bridge'
import { ReplyStatus } from '../../models/reply_status'
import type { PageContext } from '../../platform/pages/page_state'
import { askService, readReply, type ServiceReply } from '../service_reply'
import { type CertificationDetail, CertificationReply, CertNoReply } from './certification_detail'

/** Who the users really are. */
export class CertificationNetManager {
  /** The own verification; see `isCertified`. */
  static loadCertificationDetail(context: PageContext): Promise<ServiceReply<CertificationReply>> {
    return askService('get', 'CERTIFICATION_DETAIL', CertificationReply, { context })
  }

  /** Binds a person to the account, if the host finds that the user is this one. */
  static async identify(identity: Identity): Promise<ServiceReply<ReplyStatus>> {
    return readReply(await IdentifyBridge.identifyReal(identity), ReplyStatus)
  }

  /** The account that an identity number belongs to. */
  static loadOwnerOfCertNo(certNo: string, context: PageContext): Promise<ServiceReply<CertNoReply>> {
    const params = { cert_no: certNo }
    return askService('get', 'KADU_GET_DETAIL_BY_CERT_NO', CertNoReply, { params, context })
  }
}

/** Whether a name and a number are verified. */
export function isCertified(detail: CertificationDetail | null): detail is CertificationDetail {
  return !!detail?.real_name && !!detail.cert_no
}
