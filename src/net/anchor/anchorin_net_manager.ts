import type { JsonObject } from '../../models/record'
import type { PageContext } from '../../platform/pages/page_state'
import { SESSION_EXPIRED } from '../base_bridge'
import { askService, type ServiceReply } from '../service_reply'
import { AnchorApplyReply } from './anchor_apply_info'

/** The service of applications to become a broadcaster. */
export class AnchorinNetManager {
  /** The application of a user, as far as it has come. Who has none may be refused. */
  static appGetAnchor(context: PageContext, uid: number): Promise<ServiceReply<AnchorApplyReply>> {
    const accepts = ({ dm_error }: AnchorApplyReply) => dm_error !== SESSION_EXPIRED
    return askService('get', 'RI_GMS_GET_ANCHOR', AnchorApplyReply, { params: { uid }, context, accepts })
  }

  /** Hands in what one step of the application asks for, with the step that it completes. */
  static appSubmitAnchor(
    context: PageContext,
    step: { uid: number; step: number } & JsonObject,
  ): Promise<ServiceReply<AnchorApplyReply>> {
    return askService('get', 'RI_GMS_SUBMIT_ANCHOR', AnchorApplyReply, { params: step, context })
  }
}
