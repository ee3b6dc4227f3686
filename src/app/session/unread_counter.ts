import { observable } from 'mobx'
import { UsersOwn } from '../../platform/shared'

/** How many private messages the user has not read. */
export class UnreadCounter extends UsersOwn {
  @observable accessor total = 0
}
