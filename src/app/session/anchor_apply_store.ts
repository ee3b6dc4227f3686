import { observableRef } from 'mobx'
import { newRecord } from '../../models/record'
import { AnchorApplyInfo } from '../../net/anchor/anchor_apply_info'
import { UsersOwn } from '../../platform/shared'

/** The user's application to become a broadcaster, over the pages of its steps. */
export class AnchorApplyStore extends UsersOwn {
  /** Empty before the first load. */
  @observableRef accessor record: AnchorApplyInfo = newRecord(AnchorApplyInfo)

  setRecord(record: AnchorApplyInfo | null): void {
    this.record = record ?? newRecord(AnchorApplyInfo)
  }
}
