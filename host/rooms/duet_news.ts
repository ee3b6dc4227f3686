/*
 * Compares the link and the PK of the entered room with what was told last, and tells the
 * difference. `begin` starts afresh and then looks every half second; others may call `look` in
 * between, since one that finds no change has nothing to tell. A look brings the duets and the
 * gifts up to date, tells starts and ends, remembers the new state, and only then comes to the
 * ranking and the mood, which read that state. All messages leave through `tellFrom`, where the
 * settings can thin them out, delay or double them.
 */
import type { Host } from '../host'
import { type Contest, finish } from '../world/contest'
import type { Duet } from '../world/duets'
import type { Room } from '../world/rooms'
import { cheer } from './cheering'
import * as items from './pk_items'
import type { RoomItem } from './room_items'
import type { RoomLink } from './room_link'
import { duetTalk, type Mood } from './talk/duet_talk'

const glance = 500
const lateness = 3000
/** Without these nobody would know of a link or of its end. */
const vital = /start|join|invite|link_end/

/** Tells the entered room of its link to another one and of their PK: whatever has changed since it looked last. */
export class DuetNews {
  readonly #host: Host
  readonly #link: RoomLink
  #duet: Duet | undefined
  #contest: Contest | undefined
  #stage: Contest['stage'] = 'over'
  /** Of both sides, as last told with the ranking. */
  #scores = ''
  #mood: Mood | undefined

  constructor(host: Host, link: RoomLink) {
    this.#host = host
    this.#link = link
  }

  /** Somebody has come in, perhaps in the middle of a PK. */
  begin(): void {
    // Both rooms of a link share one duet. Without forgetting, a viewer who changes to the
    // partner's room would not be told of the start there.
    this.forget()
    this.look(true)
    this.#goOn()
  }

  forget(): void {
    this.#duet = undefined
    this.#contest = undefined
    this.#stage = 'over'
    this.#scores = ''
    this.#mood = undefined
  }

  /**
   * `isNew` is for somebody who has just come in: a viewer gets the "join" messages, and the
   * broadcaster makes no remark on what was already going on.
   */
  look(isNew = false): void {
    const { liveId } = this.#link
    const { duets } = this.#host.world
    duets.refresh()
    const duet = duets.of(liveId)
    // Told while `#duet` is still the old one, because `tell` finds the former partner there once
    // the world has dropped the link.
    if (this.#duet && this.#duet !== duet) this.tell({ tp: 'link_end' })
    const contest = duet?.contest
    // Comes before the telling, so that a start already carries the score of the gifts that are
    // only counted.
    if (contest) cheer(this.#host, duet, contest, isNew || duet !== this.#duet)
    const isViewer = !this.#host.world.rooms.own.find(liveId)
    if (duet && duet !== this.#duet) this.#tellStart(duet, isNew && isViewer)
    else if (duet && contest && contest !== this.#contest)
      this.tell(items.pkStart(duet, contest, liveId, 'link_pk_start'))
    else if (duet && contest && contest.stage !== this.#stage && this.#stage === 'fight')
      this.tell({ tp: 'pk_end' }, items.pkResult(duet, contest, liveId))
    this.#duet = duet
    this.#contest = contest
    this.#stage = contest?.stage ?? 'over'
    this.#tellRanks()
    const mood = this.#feel()
    if (mood && mood !== this.#mood && !isNew) this.#link.remark(duetTalk[mood].host)
    this.#mood = mood
  }

  /** A gift was given in this room. It may count for the entered one's PK. */
  tellScore(liveId: string): void {
    const isHere = this.#duet?.rooms.some(({ id }) => id === liveId)
    // Goes by the stage at the last look. A gift in the partner's room counts as well.
    if (isHere && this.#duet && this.#contest && this.#stage === 'fight')
      this.tell(items.pkScore(this.#duet, this.#contest))
  }

  /** What the room talks about. */
  get topic(): readonly string[] | undefined {
    return this.#mood && duetTalk[this.#mood].guests
  }

  #feel(): Mood | undefined {
    const contest = this.#contest
    if (!this.#duet || !contest) return this.#duet && 'linked'
    if (this.#stage === 'over') return 'after'
    if (this.#stage === 'fight') return contest.decided - Date.now() < finish ? 'finish' : 'fight'
    if (contest.winner === 0) return 'drawn'
    return contest.winner === this.#host.world.rooms.known(this.#link.liveId)?.creator.id ? 'won' : 'lost'
  }

  #goOn(): void {
    this.#link.after(glance, () => {
      this.look()
      this.#goOn()
    })
  }

  #tellStart(duet: Duet, isNew: boolean): void {
    const { liveId } = this.#link
    const { contest } = duet
    // A PK that is over leaves a mere link to tell of.
    if (!contest || contest.stage === 'over') {
      this.tell(items.linkStart(duet, liveId, isNew ? 'join_link_room' : 'link_start'))
      return
    }
    this.tell(items.pkStart(duet, contest, liveId, isNew ? 'join_pk_room' : 'pk_start'))
    this.tell(items.pkScore(duet, contest))
    // Who comes in during the penalty has missed the end, and gets the result at once.
    if (contest.stage === 'penalty') this.tell(items.pkResult(duet, contest, liveId))
  }

  #tellRanks(): void {
    const duet = this.#duet
    const contest = this.#contest
    if (!duet || !contest || this.#stage !== 'fight') return
    // Gives a text such as "99,166", which changes as soon as either side's score does.
    const scores = duet.rooms.map(({ creator }) => contest.score(creator.id)).join()
    if (scores !== this.#scores) this.tell(items.pkRanks(duet, contest, this.#link.liveId))
    this.#scores = scores
  }

  /** By the way that such messages take, which can be made a bad one. */
  tell(...things: RoomItem[]): void {
    const { liveId } = this.#link
    const duet = this.#host.world.duets.of(liveId) ?? this.#duet
    this.tellFrom(
      duet?.rooms.find(({ id }) => id !== liveId),
      ...things,
    )
  }

  tellFrom(other: Room | undefined, ...things: RoomItem[]): void {
    const { room } = this.#host.settings
    const arrive = () => {
      // Of a PK this keeps the start but drops scores, rankings, end and result. If nothing is
      // left, nothing is sent.
      const arriving = room.has('pklost') ? things.filter(({ tp }) => vital.test(tp)) : things
      for (let times = room.has('pktwice') ? 2 : 1; times > 0 && arriving.length > 0; times--)
        this.#link.tellFrom(other?.id, arriving)
    }
    // Waits on the room's own timers, as the looks do.
    if (room.has('pklate')) this.#link.after(lateness, arrive)
    else arrive()
  }
}
