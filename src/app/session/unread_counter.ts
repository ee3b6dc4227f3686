import { observable } from 'mobx'

/** How many private messages the user has not read. */
export class UnreadCounter {
  static readonly instance = new UnreadCounter()

  @observable accessor total = 0
}
