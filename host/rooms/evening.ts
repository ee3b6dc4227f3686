import type { Gesture } from '../studio/messages'
import type { RoomKind } from '../world/cast'
import type { Gift } from '../world/gifts'
import type { MeasureList } from '../world/house_rules'
import type { Room } from '../world/rooms'
import type { User } from '../world/user'
import { between, giveInRow, one } from './happenings'
import { fill, type Phrasebook } from './phrasebook'
import type { RoomItem } from './room_items'
import * as items from './room_items'
import type { Exchange } from './talk/phrases'
import { roomTalk } from './talk/room_talk'
import * as talk from './talk/small_talk'

/** What an evening needs of its room. */
interface Stage {
  room: Room
  kind: RoomKind
  /** Who may come. */
  viewers: User[]
  /** Whether somebody has been muted here, or kicked. */
  holds(list: MeasureList, user: User): boolean
  /** With the marks that a person has here. */
  asGuest(user: User): User
  gifts: Gift[]
  /** The one at this phone is the broadcaster, and speaks for themselves. */
  isOwn: boolean
  book: Phrasebook
  /** What everybody talks about just now, if there is something. */
  topic(): readonly string[] | undefined
  /** Tells the room. */
  tell(...things: RoomItem[]): void
  give(giving: items.Giving): void
  follows(user: User): boolean
  /** The broadcaster has a new fan. */
  follow(user: User): void
  /** Somebody comes in. */
  arrive(guest: User): void
  gesture(gesture: Gesture): void
  /** Runs unless the room has been left by then. */
  after(milliseconds: number, run: () => void): void
}

interface Speech {
  /** Whom the words are for. */
  to?: User
  gift?: string
  /** That one's phone points it out. */
  mentioned?: boolean
}

/** How many are given at once, the most usual first. */
const counts = [1, 1, 1, 1, 1, 10, 10, 10, 166, 188, 520, 1314]

/** A room as it lives by itself: people come, talk, like and give, and the broadcaster talks with them. */
export class Evening {
  readonly #stage: Stage
  readonly #host: User
  readonly #pause: number
  /** What may happen next, each with its chance in a hundred. */
  readonly #acts: [chance: number, act: () => void][] = [
    [62, () => this.#speak()],
    [13, () => this.#come()],
    [12, () => this.#likeOften()],
    [9, () => this.#giveSomething()],
    [4, () => this.#follow()],
  ]
  #present: User[] = []
  /** Replies to what the broadcaster has just said. */
  #replies: string[] = []
  #quietSince = 0
  readonly #newFans = new Set<User>()
  /** Who is about to be thanked, and for what: of several gifts in a moment, the dearest. */
  readonly #toThank = new Map<number, Gift>()

  constructor(stage: Stage) {
    this.#stage = stage
    this.#host = stage.room.creator
    // Well-known broadcasters have the busier rooms.
    this.#pause = stage.isOwn ? 1900 : 1150 + 14 * Math.min(90, this.#host.id % 1000)
    // To one's own live people come one by one.
    while (!stage.isOwn && this.#present.length < 24) this.#present.push(one(stage.viewers))
    this.#present = [...new Set(this.#present)]
  }

  /** Who is there, without the one who watches on this phone. */
  get present(): readonly User[] {
    return this.#present.filter(user => !this.#stage.holds('kicks', user))
  }

  get #ownTalk() {
    return roomTalk[this.#stage.kind]
  }

  /** The talk was going on before the viewer came. */
  begin(viewer: User): void {
    const { tell, after, gesture, arrive } = this.#stage
    tell(items.notice('星澜直播倡导文明互动，请勿相信刷单、代充等信息，谨防诈骗。'))
    if (this.#stage.isOwn) {
      for (const wait of [1200, 2600, 4200, 6500, 8000]) after(wait, () => this.#come())
      after(9000, () => this.#goOn())
      return
    }
    for (let line = 0; line < 4; line++) this.#speak()
    arrive(viewer)
    after(between(1500, 2600), () => {
      gesture('wave')
      this.#hostSays(this.#stage.book.pick(talk.welcomes), { to: viewer })
    })
    this.#goOn()
  }

  /** The viewer wrote something. The broadcaster answers, as people do who read their chat. */
  hear(viewer: User, words: string): void {
    if (this.#stage.isOwn) {
      this.#quietSince = 0
      for (let reply = 0; reply < 3; reply++) this.#replies.push(this.#stage.book.pick(talk.guestReplies))
      return
    }
    const answers = talk.answers.find(([pattern]) => pattern.test(words))?.[1] ?? []
    this.#stage.after(between(1400, 3200), () => {
      this.#hostSays(this.#stage.book.pick(answers), { to: viewer, mentioned: true })
    })
  }

  thankForGift({ sender, gift }: items.Giving): void {
    const awaited = this.#toThank.get(sender.id)
    if (!awaited || gift.price > awaited.price) this.#toThank.set(sender.id, gift)
    if (!awaited) this.#stage.after(between(1200, 2200), () => this.#thank(sender))
    if (gift.price >= 60) this.#replies.unshift(...this.#cheers(sender, gift))
  }

  /** The broadcaster says something about what has just happened. */
  remark(words: readonly string[]): void {
    this.#stage.after(between(800, 2000), () => this.#hostSays(this.#stage.book.pick(words)))
  }

  thankForFollow(follower: User): void {
    this.#stage.after(between(1000, 2000), () => {
      this.#stage.gesture('wave')
      this.#hostSays(this.#stage.book.pick(talk.followThanks), { to: follower })
    })
  }

  #thank(sender: User): void {
    const gift = this.#toThank.get(sender.id)?.name
    this.#toThank.delete(sender.id)
    this.#stage.gesture('thank')
    this.#hostSays(this.#stage.book.pick(talk.thanks), { to: sender, gift })
  }

  #goOn(): void {
    this.#stage.after(between(this.#pause * 0.4, this.#pause * 1.7), () => {
      this.#act()
      this.#goOn()
    })
  }

  #act(): void {
    if (this.present.length === 0) {
      this.#come()
      return
    }
    // After a while without the broadcaster's voice, they ask something.
    if (++this.#quietSince > 20 && this.#replies.length === 0) {
      this.#askRoom()
      return
    }
    let roll = Math.random() * 100
    for (const [chance, act] of this.#acts) {
      roll -= chance
      if (roll >= 0) continue
      act()
      break
    }
  }

  /** Each once. */
  #follow(): void {
    const { follows, follow, tell } = this.#stage
    const others = this.present.filter(user => !this.#newFans.has(user) && !follows(user))
    if (others.length === 0) return
    const fan = one(others)
    this.#newFans.add(fan)
    follow(fan)
    tell(items.deed(fan, '关注了主播'))
  }

  #come(): void {
    const { arrive, viewers } = this.#stage
    const guest = one(viewers)
    if (this.#present.includes(guest) || this.#stage.holds('kicks', guest)) return
    this.#present.push(guest)
    if (this.#present.length > 40) this.#present.shift()
    arrive(guest)
  }

  #speak(): void {
    const { tell, holds, asGuest } = this.#stage
    const speaker = one(this.present.filter(user => !holds('mutes', user)))
    const topic = Math.random() < 0.5 && this.#stage.topic()
    const phrase =
      this.#replies.shift() ??
      (topic ? this.#stage.book.pick(topic) : this.#pick(0.3, this.#ownTalk.lines, talk.smallTalk))
    tell(items.chatLine(asGuest(speaker), fill(phrase, { host: this.#host.nick, city: speaker.location })))
  }

  /** What belongs to this kind of room comes more often, but no sooner again than the small talk. */
  #pick<T>(chance: number, own: readonly T[], small: readonly T[]): T {
    const { book } = this.#stage
    if (!book.hasNew(small)) book.renew(own)
    return book.pick(Math.random() < chance && book.hasNew(own) ? own : small)
  }

  #askRoom(): void {
    if (this.#stage.isOwn) {
      this.#quietSince = 0
      this.#replies.push(this.#stage.book.pick(talk.guestQuestions))
      return
    }
    const { host, guests } = this.#pick<Exchange>(0.6, this.#ownTalk.exchanges, talk.smallExchanges)
    this.#hostSays(host)
    this.#replies.push(...[...guests].sort(() => Math.random() - 0.5).slice(0, 4))
  }

  #hostSays(phrase: string, { to, gift = '', mentioned = false }: Speech = {}): void {
    this.#quietSince = 0
    if (this.#stage.isOwn) return
    const place = this.#host.location
    const words = fill(phrase, { guest: to?.nick ?? '', place, city: place, gift })
    this.#stage.tell(items.hostLine(this.#host, words, mentioned ? to : undefined))
  }

  #likeOften(): void {
    const colour = Math.floor(Math.random() * 4)
    const count = 1 + Math.floor(Math.random() ** 2 * 6)
    for (let index = 0; index < count; index++) {
      this.#stage.after(index * 260, () => this.#stage.tell(items.like(colour)))
    }
  }

  /**
   * Mostly small gifts, several in a row; now and then a large one, or very many at once. Nobody gives at once what is
   * much beside all that they have ever given.
   */
  #giveSomething(): void {
    const sender = one(this.present)
    const most = Math.max(1, sender.consume / 15)
    const gifts = this.#stage.gifts.filter(({ rank, price }) => rank <= sender.noble.level && price <= most)
    const gift = gifts[Math.floor(Math.random() ** 3 * gifts.length)] as Gift
    const isSmall = gift.price < 30
    const many = gift.price < 6 ? (counts[Math.floor(Math.random() ** 2 * counts.length)] ?? 1) : 1
    const count = many * gift.price <= most ? many : 1
    const times = isSmall && count < 100 ? 1 + Math.floor(Math.random() ** 2 * 9) : 1
    giveInRow(this.#stage, { sender, receiver: this.#host, gift, count }, times)
  }

  #cheers(sender: User, gift: Gift): string[] {
    const names = { guest: sender.nick, gift: gift.name }
    return [0, 1].map(() => fill(this.#stage.book.pick(talk.cheers), names))
  }
}
