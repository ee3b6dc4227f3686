import type { Host } from '../host'
import { Refusal } from '../refusal'
import type { Duet } from '../world/duets'
import type { Room } from '../world/rooms'
import { between, one } from './happenings'
import { invitation } from './pk_items'
import type { RoomLink } from './room_link'

export type DuetKind = 'link' | 'pk'

interface Invitation {
  from: Room
  kind: DuetKind
}

/** How long somebody waits for an answer. */
const patience = 30_000
const isFighting = ({ contest }: Duet) => contest !== undefined && contest.stage !== 'over'
const words = { link: '连线', pk: 'PK' }

/** How whoever broadcasts from this phone comes to be linked: they invite, are invited, or are matched by chance. */
export class Invitations {
  readonly #host: Host
  readonly #link: RoomLink
  /** Those that have come, by their id. */
  readonly #received = new Map<string, Invitation>()
  #count = 0
  /** The searches that go on, one of each kind. */
  readonly #searches = new Map<DuetKind, object>()

  constructor(host: Host, link: RoomLink) {
    this.#host = host
    this.#link = link
  }

  forget(): void {
    this.#received.clear()
    this.#searches.clear()
  }

  /** `linkId`: of the running link, in which a PK is proposed; '' outside. */
  invite(uid: number, kind: DuetKind, linkId: string): void {
    const { duets, rooms, people } = this.#host.world
    const friend = rooms.ofUser(uid)
    const duet = duets.of(this.#own.id)
    if (!friend) throw new Refusal('对方已下播')
    if (!duet && duets.of(friend.id)) throw new Refusal('对方正在连线中，请稍后再试')
    if (duet && (duet.id !== linkId || duets.of(friend.id) !== duet)) throw new Refusal('请先结束当前连线')
    if (duet && isFighting(duet)) throw new Refusal('PK正在进行中')
    const { nick } = people.get(uid)
    const refuse = (reason: string) =>
      this.#link.duet.tellFrom(friend, { tp: `${kind}_refuse`, c: `${nick}${reason}` })
    const answer = this.#answerOf(uid, duet !== undefined)
    if (answer === 'none') this.#link.after(patience, () => refuse('没有回应你的邀请'))
    else if (answer === 'no')
      this.#link.after(between(2000, 5000), () => refuse(`拒绝了你的${words[kind]}邀请`))
    else
      this.#link.after(between(2000, 5000), () => {
        if (!this.#begin(friend, kind)) refuse('没能和你连上')
      })
  }

  /** Somebody would like to be linked with the one at this phone, or to fight. */
  receive(from: Room, kind: DuetKind): void {
    const id = this.#host.world.duets.of(from.id)?.id ?? `7${String(++this.#count).padStart(6, '0')}`
    const received = { from, kind }
    this.#received.set(id, received)
    this.#link.duet.tellFrom(from, invitation(from.creator, id, `${kind}_invite`))
    this.#link.after(patience, () => {
      if (this.#received.get(id) === received) this.#received.delete(id)
    })
  }

  respond(id: string, inviter: number, accepts: boolean): void {
    const received = this.#received.get(id)
    const isTheirs = received?.from.creator.id === inviter
    if (isTheirs) this.#received.delete(id)
    if (!accepts) return
    if (!received || !isTheirs) throw new Refusal('邀请已失效')
    if (!this.#begin(received.from, received.kind)) throw new Refusal('当前无法连线，请稍后再试')
  }

  /** Looks for anybody. */
  seek(kind: DuetKind): void {
    if (this.#host.world.duets.of(this.#own.id)) throw new Refusal('正在连线中')
    const search = {}
    this.#searches.set(kind, search)
    const look = () => {
      if (this.#searches.get(kind) !== search) return
      const partner = this.#host.world.duets.partnerFor(this.#link.liveId)
      if (!partner || this.#host.settings.room.has('unanswered')) this.#link.after(5000, look)
      else this.#begin(partner, kind)
    }
    this.#link.after(between(3000, 8000), look)
  }

  giveUp(kind: DuetKind): void {
    if (!this.#searches.has(kind) && this.#host.world.duets.of(this.#link.liveId))
      throw new Refusal('已匹配成功，即将开始')
    this.#searches.delete(kind)
  }

  stop(): void {
    const { duets } = this.#host.world
    const duet = duets.of(this.#own.id)
    if (duet) duets.part(duet)
    this.#link.duet.look()
  }

  /** From time to time a friend has an idea, or who is linked already. */
  wait(): void {
    this.#link.after(between(70_000, 150_000), () => {
      const { duets } = this.#host.world
      const duet = duets.of(this.#link.liveId)
      const partner = duets.partnerOf(this.#link.liveId)
      const friend = partner ?? one(this.friends.filter(({ id }) => !duets.of(id)))
      if (friend && !(duet && isFighting(duet)) && this.#searches.size === 0)
        this.receive(friend, partner || Math.random() < 0.5 ? 'pk' : 'link')
      this.wait()
    })
  }

  /** Live rooms of those who follow the user and are followed by them. */
  get friends(): Room[] {
    const { world, session } = this.#host
    const rooms = world.rooms.live().map(({ room }) => room)
    return rooms.filter(({ creator }) => world.relations.relation(session.uid, creator.id) === 'mutual')
  }

  /** The entered room, if it is a live of the one at this phone. */
  get #own(): Room {
    const live = this.#host.world.rooms.own.find(this.#link.liveId)
    if (!live?.isOpen) throw new Refusal('直播已结束')
    return live.room
  }

  /** Who is linked already is in the mood for more. */
  #answerOf(uid: number, isLinked: boolean): 'yes' | 'no' | 'none' {
    const wishes = this.#host.settings.room
    if (wishes.has('unanswered')) return 'none'
    if (wishes.has('declined')) return 'no'
    return isLinked ? 'yes' : ((['no', 'yes', 'none'] as const)[uid % 3] ?? 'yes')
  }

  /** False when one of the two is linked with somebody else, or gone. */
  #begin(partner: Room, kind: DuetKind): boolean {
    const { duets, rooms } = this.#host.world
    const own = rooms.own.find(this.#link.liveId)
    const running = duets.of(this.#link.liveId)
    if (!own?.isOpen || !rooms.find(partner.id) || duets.of(partner.id) !== running) return false
    const duet = running ?? duets.link(own.room, partner)
    if (kind === 'pk' && !isFighting(duet)) duets.fight(duet)
    this.#searches.clear()
    this.#link.duet.look()
    return true
  }
}
