import { Kept } from '../kept'
import type { HostSettings } from '../settings'
import { Accounts } from './accounts'
import { Applications } from './applications'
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
import { LiveDays } from './live_days'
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
  readonly applications: Applications
  readonly reports = new Kept<Report[]>('reports', [])
  readonly rooms: Rooms
  readonly duets: Duets
  readonly viewers: User[]
  readonly shelves: Shelf[]
  readonly gifts: Gift[]
  readonly liveDays = new LiveDays()
  readonly incomes: Incomes
  /** The broadcasters who were given most last week, the best first. */
  readonly weekStars: readonly number[]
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
    this.houseRules = new HouseRules(
      this.viewers,
      uid => hasPast(uid) && settings.room.has('manager'),
      uid => this.people.get(uid).new_user === 1,
    )
    this.people = new People(
      [owner, ...viewers, ...broadcasters.map(({ user }) => user), ...makeOfficials(site)],
      site,
    )
    if (settings.noble > 0) owner.noble = nobleOf(settings.noble, site)
    const givers = settings.boards === 'empty' ? [] : this.viewers
    this.incomes = new Incomes(givers, this.people, stars, this.liveDays)
    this.honours = new Honours(this.people, site)
    for (const { id } of settings.given > 0 ? stars : []) this.give(owner, id, settings.given)
    for (const { from, gold } of this.incomes.kept) {
      const giver = this.viewers.find(({ id }) => id === from)
      if (giver) this.honours.give(giver, gold, false)
    }
    this.relations = new Relations(this.people, settings.fans)
    this.recommendations = new Recommendations(this.people, this.blocks)
    this.applications = new Applications(this.people)
    this.accounts = new Accounts(this.people, settings)
    this.codes = new Codes(settings.codes)
    this.identities = new Identities(settings.account.has('verified'))
    const { liveDays } = this
    this.weekStars = this.incomes.best('lastweek', 3)
    this.rooms = new Rooms(broadcasters, site, settings, { liveDays, weekStars: this.weekStars })
    this.duets = new Duets(this.rooms, settings)
  }

  /** Diamonds go to a broadcaster: boards, levels and ranks follow. What `phoneUid` gives or gets lasts. */
  give(giver: User, hostUid: number, gold: number, phoneUid = 0): { level: boolean; noble: boolean } {
    const isOwn = giver.id === phoneUid
    this.incomes.give(giver.id, hostUid, gold, isOwn || hostUid === phoneUid)
    return this.honours.give(giver, gold, isOwn)
  }
}
