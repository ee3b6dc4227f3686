import type { HostSettings } from '../settings'
import { Accounts } from './accounts'
import { People } from './people'

/** The platform: the same at every start. */
export class World {
  readonly people: People
  readonly accounts: Accounts

  constructor(settings: Pick<HostSettings, 'deletionPending'>) {
    this.people = new People()
    this.accounts = new Accounts(this.people, settings.deletionPending)
  }
}
