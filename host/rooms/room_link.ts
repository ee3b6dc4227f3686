import { forbidden } from '../decency'
import type { Fields } from '../fields'
import type { Host } from '../host'
import { Refusal } from '../refusal'
import { leastOf } from '../services/least_answers'
import type { Gift } from '../world/gifts'
import type { Room } from '../world/rooms'
import type { User } from '../world/user'
import { bookGift } from './book_gift'
import { DuetNews } from './duet_news'
import { Evening } from './evening'
import { flood } from './flood'
import { bringNews } from './happenings'
import { Invitations } from './invitations'
import { Phrasebook } from './phrasebook'
import type { RoomItem } from './room_items'
import * as items from './room_items'
import { expected, fulfil } from './room_wishes'
import { payToSpeak } from './ways_to_speak'

export type RoomPacket = Record<string, unknown>

const channel = 'kadu.room.link.bridge'

/** A gift that comes later than this after the same one begins a new row. */
const rowPause = 5000

const refusedEntry = 3000

/** The long connection to the room that the client has entered. Nothing of another room comes through. */
export class RoomLink {
  readonly #host: Host
  readonly #book = new Phrasebook()
  readonly #timers = new Set<ReturnType<typeof setTimeout>>()
  /** What the room hears of its link to another one. */
  readonly duet: DuetNews
  readonly invitations: Invitations
  #liveId = ''
  #viewerUid = 0
  #evening: Evening | null = null
  /** The last gift from this phone. */
  #row = { of: '', consecutive: 0, at: 0 }

  constructor(host: Host) {
    this.#host = host
    this.duet = new DuetNews(host, this)
    this.invitations = new Invitations(host, this)
  }

  /** '' while no room is entered. */
  get liveId(): string {
    return this.#liveId
  }

  /** Who may come to this room by themselves: everyone but the one at this phone. */
  get guests(): User[] {
    return this.#host.world.viewers.filter(({ id }) => id !== this.#viewerUid)
  }

  /** Who is in this room beside the one at this phone. */
  present(liveId: string): readonly User[] {
    return (liveId === this.#liveId && this.#evening?.present) || []
  }

  enter(liveId: string): void {
    this.#end()
    this.#liveId = liveId
    this.#viewerUid = this.#host.session.savedUid
  }

  /** A client may enter its next room before it leaves the last one. */
  leave(liveId: string): void {
    if (liveId === this.#liveId) this.#end()
  }

  /** What the client sends. Whoever has left is not heard: their "c.lr" comes after they went. */
  receive(kind: string, params: Fields): void {
    const liveId = params.text('liveid')
    if (!liveId || liveId !== this.#liveId) return
    if (kind === 'c.jr') this.#join()
    else if (kind === 'c.ch') this.#chat(params)
    else if (kind === 'c.fl') this.#follow()
  }

  /** Sends a packet as it is, from the entered room unless it names another. */
  send(packet: RoomPacket): void {
    const message = { liveid: this.#liveId, ...(this.#host.settings.givesLeast ? leastOf(packet) : packet) }
    if (message.liveid) this.#host.callClient(channel, 'onMessage', message).catch(console.warn)
  }

  /** Tells everyone in the room. */
  readonly tell = (...things: RoomItem[]): void => this.tellFrom(undefined, things)

  /** The same, of what has come from another room: some platforms give that one's id. */
  tellFrom(liveid: string | undefined, things: RoomItem[]): void {
    const isNamed = liveid && this.#host.settings.givesLeast
    this.send({ ...(isNamed && { liveid }), b: { ev: 's.m' }, ms: things })
  }

  /** The broadcaster of the entered room speaks of what has just happened, unless it is the one at this phone. */
  remark(words: readonly string[]): void {
    this.#evening?.remark(words)
  }

  /** A gift reaches its receiver, whoever sent it. The room hears of it unless it has been left by then. */
  readonly give = (giving: items.Giving, liveId = this.#liveId): void => {
    const { sender, receiver, gift, consecutive } = giving
    const { win, news } = bookGift(this.#host, giving, liveId)
    this.duet.tellScore(liveId)
    if (liveId !== this.#liveId) return
    this.tell(
      items.giftItem({ ...giving, win }),
      ...(consecutive === 1 ? [items.giftLine(giving)] : []),
      { tp: 'day_income', income: this.#host.world.incomes.total(receiver.id) },
      { tp: 'room_realtime_icon_list' },
    )
    if (news.length > 0) this.tell(...news)
    const noticed = sender.id === this.#viewerUid || Math.random() < gift.price / 40
    if (consecutive === 1 && noticed) this.#evening?.thankForGift(giving)
  }

  /** A gift from the one at this phone, who watches that room. */
  giveOwn(room: Room, gift: Gift, count: number, box?: Gift): void {
    const of = `${room.id} ${gift.id} ${count}`
    const goesOn = this.#row.of === of && Date.now() - this.#row.at < rowPause
    this.#row = { of, consecutive: goesOn ? this.#row.consecutive + 1 : 1, at: Date.now() }
    const sender = this.#host.world.people.get(this.#host.session.uid)
    this.give(
      { sender, receiver: room.creator, gift, count, consecutive: this.#row.consecutive, box },
      room.id,
    )
  }

  /** Somebody comes in; nobles are seen by all. */
  readonly arrive = (guest: User): void => {
    const { site, incomes, rooms } = this.#host.world
    const givers = incomes.givers(rooms.known(this.#liveId)?.creator.id ?? 0, 'week')
    const place = givers.findIndex(({ user }) => user.id === guest.id)
    rooms.own.find(this.#liveId)?.seen.add(guest)
    this.tell(
      guest.noble.level > 0
        ? items.entrance(this.#asGuest(guest), site, place)
        : items.deed(guest, '进入直播间'),
    )
  }

  /** Runs unless the room has been left by then. */
  readonly after = (milliseconds: number, run: () => void): void => {
    const timer = setTimeout(() => {
      this.#timers.delete(timer)
      run()
    }, milliseconds)
    this.#timers.add(timer)
  }

  /** Who entered. The end of their session does not end the connection. */
  get #viewer(): User {
    return this.#host.world.people.get(this.#viewerUid)
  }

  readonly #asGuest = (user: User): User => {
    const { rooms, houseRules, closeFriends } = this.#host.world
    const owner = rooms.known(this.#liveId)?.creator.id ?? 0
    return {
      ...user,
      is_manager: user.id !== owner && houseRules.isManager(owner, user.id) ? 1 : 0,
      is_private_friend: closeFriends.has(user.id, owner),
    }
  }

  #end(): void {
    for (const timer of this.#timers) clearTimeout(timer)
    this.#timers.clear()
    this.duet.forget()
    this.invitations.forget()
    this.#evening = null
    this.#liveId = ''
  }

  #join(): void {
    const { world, settings, studio } = this.#host
    const wishes = settings.room
    if (wishes.has('refused')) {
      this.send({ b: { ev: 'c.jr', err: refusedEntry }, c: '主播设置了进房限制，暂时无法进入' })
      this.#end()
      return
    }
    this.send({ b: { ev: 'c.jr' } })
    this.duet.begin()
    for (const wish of expected(this.#host)) this.after(3000, () => fulfil(this.#host, wish, true))
    if (settings.flood > 0) flood(this, world, settings.flood, 60)
    const room = world.rooms.known(this.#liveId)
    if (!room || this.#evening || wishes.has('quiet')) return
    this.#evening = new Evening({
      room,
      kind: world.rooms.broadcaster(this.#liveId)?.kind ?? 'chat',
      viewers: this.guests,
      gifts: world.gifts,
      isOwn: room.creator.id === this.#viewerUid,
      holds: (list, { id }) =>
        world.houseRules.holds(room.creator.id, list, id) ||
        (list === 'kicks' && world.blocks.has(room.creator.id, id)),
      asGuest: this.#asGuest,
      book: this.#book,
      topic: () => this.duet.topic,
      tell: this.tell,
      give: this.give,
      arrive: this.arrive,
      gesture: gesture => studio.gesture(world.rooms.pictureOf(this.#liveId), gesture),
      after: this.after,
      follows: ({ id }) => world.relations.follows(id, room.creator.id),
      follow: fan => {
        const own = world.rooms.own.find(this.#liveId)
        if (!own) return
        world.relations.follow(fan.id, room.creator.id)
        own.fans++
      },
    })
    this.#evening.begin(this.#viewer)
    this.#watchForEnd()
    bringNews(this.#host)
    if (room.creator.id === this.#viewerUid) this.invitations.wait()
    else this.after(12_000, () => this.tell(items.albumLine))
  }

  /** Broadcasters go home at their time. */
  #watchForEnd(): void {
    this.after(5000, () => {
      const { rooms } = this.#host.world
      const own = rooms.own.find(this.#liveId)
      if (own) rooms.own.count(own)
      if (rooms.find(this.#liveId)) this.#watchForEnd()
      else this.tell({ tp: 'end' })
    })
  }

  #chat(params: Fields): void {
    const words = params.text('c').trim()
    let barrage: items.BarrageType | undefined
    try {
      barrage = payToSpeak(this.#host, this.#liveId, words, params.int('gift_barrage_type'))
    } catch (error) {
      if (!(error instanceof Refusal)) throw error
      this.send({ b: { ev: 'c.ch', err: error.code }, c: error.message })
      return
    }
    if (!this.#host.settings.givesLeast) this.send({ b: { ev: 'c.ch' } })
    // The writer alone is warned.
    if (forbidden.test(words)) {
      this.tell({ tp: 'pp', c: '您的发言含有敏感内容，请文明发言，多次违规将被禁言。', t: 5 })
      return
    }
    const from = this.#viewer
    const { people, rooms } = this.#host.world
    const line = rooms.known(this.#liveId)?.creator.id === from.id ? items.hostLine : items.chatLine
    if (barrage) this.tell(items.barrage(from, words, this.#liveId, barrage))
    else this.tell(line(this.#asGuest(from), words, people.find(params.int('to'))))
    this.#evening?.hear(from, words)
  }

  #follow(): void {
    const viewer = this.#viewer
    this.tell(items.deed(viewer, '关注了主播'))
    this.#evening?.thankForFollow(viewer)
  }
}
