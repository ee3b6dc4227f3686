import type { HostSettings } from '../settings'
import { Accounts } from './accounts'
import { makeCast, makeExtras, makeOwner } from './cast'
import { type Gift, makeGifts } from './gifts'
import { Incomes } from './incomes'
import { Messages } from './messages'
import { People } from './people'
import { Relations } from './relations'
import { Rooms } from './rooms'
import type { User } from './user'
import { makeViewers } from './viewers'
import { Wallets } from './wallets'

/** How many of the cast are live at once. */
const castLive = 40

/** The platform: the same at every start, but for what the person did. */
export class World {
  readonly people: People
  readonly accounts: Accounts
  readonly relations = new Relations()
  readonly rooms: Rooms
  readonly messages = new Messages()
  readonly viewers: User[]
  readonly gifts: Gift[]
  readonly incomes: Incomes
  readonly wallets: Wallets

  /** `site` is the address under which pictures and web pages lie. */
  constructor(
    settings: Pick<HostSettings, 'deletionPending' | 'rooms' | 'room'>,
    readonly site: string,
  ) {
    const cast = makeCast(site)
    const owner = makeOwner(cast)
    const extras = makeExtras(Math.ceil(Math.max(0, settings.rooms - castLive) * 1.5), cast)
    const broadcasters = [...cast, ...extras]
    this.viewers = makeViewers(site)
    this.gifts = makeGifts(site)
    this.incomes = new Incomes(this.viewers)
    this.wallets = new Wallets(() => (settings.room.has('poor') ? 0 : 2000))
    this.people = new People([owner, ...this.viewers, ...broadcasters.map(({ user }) => user)])
    this.accounts = new Accounts(this.people, settings.deletionPending)
    this.rooms = new Rooms(broadcasters, site, settings)
  }
}
