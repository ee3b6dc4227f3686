import { Kept } from '../kept'
import type { HostSettings } from '../settings'
import { Accounts } from './accounts'
import { Bags } from './bags'
import { Blocks } from './blocks'
import { Cashier } from './cashier'
import { makeCast, makeExtras, makeOwner } from './cast'
import { CloseFriends } from './close_friends'
import { Codes } from './codes'
import { Duets } from './duets'
import { hasPast } from './first_follows'
import { type Gift, giftsOf, makeShelves, type Shelf } from './gifts'
import { Honours } from './honours'
import { HouseRules } from './house_rules'
import { Identities } from './identities'
import { Incomes } from './incomes'
import { nobleOf } from './nobles'
import { makeOfficials } from './officials'
import { People } from './people'
import { Recommendations } from './recommendations'
import { Relations } from './relations'
import { Reminders } from './reminders'
import { Rooms } from './rooms'
import type { User } from './user'
import { makeViewers } from './viewers'
import { Wallets } from './wallets'

interface Report {
  by: number
  uid: number
  /** Where it was made: 1 a room, 2 a chat, 3 a profile. */
  type: number
  content: string
  live: string
}

/** How many of the cast are live at once. */
const castLive = 40

/** The platform: the same at every start, but for what the person did. */
export class World {
  readonly people: People
  readonly accounts: Accounts
  readonly codes: Codes
  readonly identities: Identities
  readonly relations: Relations
  readonly recommendations: Recommendations
  readonly blocks = new Blocks()
  readonly reminders = new Reminders()
  /** To become a broadcaster, as far as each has come. */
  readonly applications = new Kept<Record<number, object>>('applications', {})
  readonly reports = new Kept<Report[]>('reports', [])
  readonly rooms: Rooms
  readonly duets: Duets
  readonly viewers: User[]
  readonly shelves: Shelf[]
  readonly gifts: Gift[]
  readonly incomes: Incomes
  readonly honours: Honours
  readonly wallets: Wallets
  readonly closeFriends: CloseFriends
  readonly cashier: Cashier
  readonly bags: Bags
  readonly houseRules: HouseRules

  /** `site` is the address under which pictures and web pages lie. */
  constructor(
    settings: Omit<HostSettings, 'faults'>,
    readonly site: string,
  ) {
    const cast = makeCast(site)
    const owner = makeOwner(cast, site)
    const extras = makeExtras(Math.ceil(Math.max(0, settings.rooms - castLive) * 1.5), cast)
    const broadcasters = [...cast, ...extras]
    const viewers = makeViewers(site)
    this.viewers = viewers.filter(({ updated }) => updated === 0)
    this.shelves = makeShelves(site)
    this.gifts = giftsOf(this.shelves)
    this.wallets = new Wallets(settings.diamonds, () => settings.room.has('poor'))
    const stars = cast.map(({ user }) => user)
    this.closeFriends = new CloseFriends(this.viewers, stars)
    this.cashier = new Cashier(this.wallets, this.closeFriends)
    this.bags = new Bags(this.gifts)
    this.houseRules = new HouseRules(this.viewers, uid => hasPast(uid) && settings.room.has('manager'))
    this.people = new People(
      [owner, ...viewers, ...broadcasters.map(({ user }) => user), ...makeOfficials(site)],
      site,
    )
    if (settings.noble > 0) owner.noble = nobleOf(settings.noble, site)
    this.incomes = new Incomes(settings.boards === 'empty' ? [] : this.viewers, this.people, stars)
    for (const { id } of settings.given > 0 ? stars : [])
      this.incomes.give(owner.id, id, settings.given, false)
    this.honours = new Honours(this.people, site)
    this.relations = new Relations(this.people, settings.fans)
    this.recommendations = new Recommendations(this.people, this.blocks)
    this.accounts = new Accounts(this.people, settings)
    this.codes = new Codes(settings.codes)
    this.identities = new Identities(settings.account.has('verified'))
    this.rooms = new Rooms(broadcasters, site, settings)
    this.duets = new Duets(this.rooms, settings)
  }
}
