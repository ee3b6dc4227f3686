import { observableRef } from 'mobx'

/** One value that several pages share. Views that show it follow. A subclass is the key in the instance registry. */
export class ValueController<T> {
  @observableRef accessor value: T

  constructor(value: T) {
    this.value = value
  }
}
