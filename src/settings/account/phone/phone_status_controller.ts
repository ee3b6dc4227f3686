import { observable } from 'mobx'
import { UsersOwn } from '../../../platform/shared'

/** Which ways of using the bound phone are open; the account page asks for it. */
export class PhoneStatusController extends UsersOwn {
  /** 1: the user can log in by phone. */
  @observable accessor phoneStatus = 0
}
