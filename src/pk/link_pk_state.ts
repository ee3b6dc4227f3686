import { observable, observableRef } from 'mobx'
import { createElement } from 'react'
import { AppEventBus } from '../base/app_event_bus'
import { RoomSwitchEvent } from '../base/events'
import { LayerState } from '../live/layer'
import type { ManagedRoom } from '../live/people/managed_users_state'
import type { SeenPerson } from '../live/people/people_layer'
import type { ItemTakers } from '../live/room_messages'
import { StreamPlayerState } from '../live/video/stream_player_state'
import { present } from '../models/record'
import { sendChange } from '../net/changes'
import type {
  LinkPkMessage,
  PKEndRanksInfo,
  PKRankEntry,
  PKRankInfo,
  PKStartMessage,
  PkBloodMessage,
} from '../net/pk/link_pk_messages'
import { LinkPkService } from '../net/pk/link_pk_service'
import { askPatiently } from '../net/service_reply'
import { loggable, nativeLogInfo } from '../platform/log'
import { lazyView } from '../platform/pages/lazy_view'
import { showConfirmDialog } from '../ui/dialogs/confirm_dialog'
import { loadForSheet, showSheet } from '../ui/dialogs/sheet'
import { tellFailure } from './invite/tell_outcome'

const PkContributionList = lazyView(
  async () => (await import('./bar/pk_contribution_list')).PkContributionList,
)

/** Seconds for which the loser pays where the platform does not say. */
const PENALTY = 120
const INTRO = 3
/** The result is told in large letters, which then make way; the style sheet has these numbers, too. */
const TOLD = 3600
const RESULT_HEIGHTS = [70, 28] as const

type LinkPhase = 'none' | 'link' | 'intro' | 'pk' | 'penalty'

/** "home" is the room's own broadcaster, on the left; "away" the other one. */
export type PkSide = 'home' | 'away'

interface PkResult {
  /** Null: nobody has won. */
  won: boolean | null
  mvp: PKRankEntry | null
  /** The side of the best giver. */
  mvpSide: PkSide
}

/** A link or a PK with another broadcaster, from whichever side it is looked at. */
export class LinkPkState extends LayerState {
  /** Of the link or the PK that goes on. */
  @observableRef accessor message: LinkPkMessage | PKStartMessage | null = null
  @observable accessor phase: LinkPhase = 'none'
  /** The seconds that are left of the present phase; of a link those that it has lasted. */
  @observable accessor seconds = 0
  @observableRef accessor scores = { home: 0, away: 0 }
  @observableRef accessor ranks: PKRankInfo = { rank_list: [], other_rank: [] }
  @observableRef accessor result: PkResult | null = null
  /** The other one's picture has come. */
  @observable accessor peerShown = false
  /** Where the other one's picture comes from. A link has its own, which goes with it. */
  @observableRef accessor peer: StreamPlayerState | null = null
  #stream = ''
  /** The platform has not taken the end of this link, and may know of none any more. */
  #cannotEnd = false
  /** Brings the phase up to the present. */
  #count = () => {}
  #stopClock = () => {}

  get isInLinkOrPk(): boolean {
    return this.phase !== 'none'
  }

  /** There are scores to be seen. */
  get isPk(): boolean {
    return this.phase === 'pk' || this.phase === 'penalty'
  }

  /** Of the PK that goes on, for its list of givers. */
  get pkId(): string {
    return (this.message && 'pkid' in this.message && this.message.pkid) || ''
  }

  /** How much of both scores is the home side's, from 0 to 1. */
  get homeShare(): number {
    const { home, away } = this.scores
    return home > 0 || away > 0 ? home / (home + away) : 0.5
  }

  override readonly items: ItemTakers = {
    link_start: message => this.#startLink(message),
    join_link_room: message => this.#startLink(message),
    pk_start: message => this.#startPk(message),
    link_pk_start: message => this.#startPk(message),
    join_pk_room: message => this.#startPk(message),
    link_end: () => this.endLink(),
    pk_blood: message => this.#takeScores(message),
    pk_round_rank: ranks => {
      if (this.isInLinkOrPk) this.ranks = ranks
    },
    pk_end: () => {
      nativeLogInfo('lorvan == RoomPKPresenter endPK')
      this.#endFight()
    },
    pk_end_res: result => this.#takeResult(result),
  }

  /** The room may be entered again, and be alone by then. */
  protected override release(): void {
    this.room.sharesScreen = false
    this.room.resultHeight = 0
  }

  #startLink(message: LinkPkMessage): void {
    const isKnown = this.phase === 'link' && !!message.linkid && message.linkid === this.message?.linkid
    this.#begin(message)
    if (isKnown) return
    this.#clearScores()
    this.#enter('link')
  }

  #startPk(message: PKStartMessage): void {
    const isKnown = this.pkId !== '' && this.pkId === message.pkid
    const wasLinked = this.phase === 'link'
    const countdown = message.countdown ?? 0
    this.#begin(message)
    if (isKnown) {
      // Told twice, or again after the connection was lost. A PK only goes forward.
      if (this.phase === 'pk' && countdown < this.seconds) this.#fight(countdown)
      return
    }
    this.#clearScores()
    // One that follows a link is announced to both broadcasters, who get ready.
    if (wasLinked && countdown > 0) this.#enter('intro', INTRO, end => this.#fight(countdown - INTRO, end))
    else this.#fight(countdown)
  }

  #begin(message: LinkPkMessage | PKStartMessage): void {
    nativeLogInfo(`lorvan == RoomPKPresenter startPK hash:${this.room.liveId} msg:${loggable(message)}`)
    this.message = message
    this.#cannotEnd = false
    this.room.sharesScreen = true
    const stream = message.stream_addr || this.#stream
    if (!stream || stream === this.#stream) return
    this.#stream = stream
    this.peerShown = false
    this.peer ??= this.#makePeer()
    void this.peer.pull(stream)
  }

  #makePeer(): StreamPlayerState {
    const peer = new StreamPlayerState(this, () => {
      nativeLogInfo('lorvan == RoomPKPresenter onPKVideoFirstFrame')
      this.peerShown = true
    })
    peer.begin()
    return peer
  }

  #fight(seconds: number, since?: number): void {
    this.#enter('pk', seconds, end => this.#startPenalty(end), since)
  }

  get #isFighting(): boolean {
    return this.phase === 'pk' || this.phase === 'intro'
  }

  #endFight(): void {
    // An app that has rested may hear of the end before its clock has gone on: the penalty began when the time was up.
    if (this.#isFighting) this.#count()
    if (this.#isFighting) this.#startPenalty()
  }

  #startPenalty(since?: number): void {
    const { message } = this
    const seconds = (message && 'penalty_time' in message && message.penalty_time) ?? PENALTY
    const goOn = (end: number) => {
      this.#clearScores()
      this.#enter('link', 0, undefined, end)
    }
    this.#enter('penalty', Number(seconds), goOn, since)
  }

  /**
   * Counts by the phone's clock, which goes on while the app rests: several phases may have passed by then. A link
   * counts up, all else down to `onEnd`, which is told when that was.
   */
  #enter(phase: LinkPhase, seconds = 0, onEnd?: (end: number) => void, since = Date.now()): void {
    const length = Math.max(0, seconds)
    this.#count = () => {
      const passed = Math.round((Date.now() - since) / 1000)
      this.seconds = onEnd ? Math.max(0, length - passed) : passed
      if (passed >= length) onEnd?.(since + length * 1000)
    }
    this.#stopClock()
    this.phase = phase
    this.#stopClock = this.every(1000, this.#count)
    this.#count()
  }

  #clearScores(): void {
    this.scores = { home: 0, away: 0 }
    this.ranks = { rank_list: [], other_rank: [] }
    this.result = null
    this.room.resultHeight = 0
  }

  #takeScores({ income }: PkBloodMessage): void {
    const { home, away } = this.message ?? {}
    const scores = { ...this.scores }
    for (const { uid, num } of present(income)) {
      if (uid === home?.id) scores.home = num
      else if (uid === away?.id) scores.away = num
    }
    this.scores = scores
  }

  #takeResult(info: PKEndRanksInfo): void {
    this.#endFight()
    if (this.phase !== 'penalty') return
    this.ranks = info
    const isBest = ({ mvp }: PKRankEntry) => mvp > 0
    const own = info.rank_list.find(isBest)
    const result: PkResult = {
      won: info.win_uid > 0 ? info.win_uid === this.message?.home?.id : null,
      mvp: own ?? info.other_rank.find(isBest) ?? null,
      mvpSide: own ? 'home' : 'away',
    }
    this.result = result
    const [large, small] = RESULT_HEIGHTS
    this.room.resultHeight = large
    this.after(TOLD, () => {
      if (this.result === result) this.room.resultHeight = small
    })
  }

  /** Those who gave most for one side, the best first. */
  giversFor(side: PkSide): readonly PKRankEntry[] {
    return side === 'home' ? this.ranks.rank_list : this.ranks.other_rank
  }

  /** All who have given for one side. Whoever reads it is not disturbed by the end of the PK. */
  readonly openGivers = this.once(async (wait, side: PkSide) => {
    if (!(await wait(loadForSheet(PkContributionList, this.context)))) return
    this.closeAtEnd(showSheet(this.context, () => createElement(PkContributionList, { pk: this, side })))
  })

  /** The room of one side, with all who are there. */
  roomOf(side: PkSide): ManagedRoom {
    if (side === 'home') return this.room
    const { id, link_info } = this.message?.away ?? {}
    return { hostUid: id ?? 0, liveId: link_info?.live_Id ?? '' }
  }

  showPerson(person: SeenPerson | null | undefined, side: PkSide): void {
    this.room.showPerson(person, { home: this.roomOf(side) })
  }

  /** A tap on a picture. Viewers may go over to the other room; a broadcaster stays. */
  tapPicture(side: PkSide): void {
    const { id = 0, nick, portrait } = this.message?.[side] ?? {}
    const { liveId } = this.roomOf(side)
    if (side === 'home' || this.room.isOwn) this.showPerson({ id, nick, portrait }, side)
    else if (liveId) {
      showConfirmDialog(this.context, '是否切换直播间', {
        onConfirm: () => AppEventBus.fire(new RoomSwitchEvent(liveId, id)),
      })
    }
  }

  /**
   * For the broadcaster: ends it for both sides. It goes on until the platform has taken that, or the room has told; at
   * the second try it ends here alone.
   */
  readonly stop = this.once(async wait => {
    if (this.#cannotEnd) return this.leave()
    const { message, room } = this
    const goesOn = () => !!this.message && this.message.linkid === message?.linkid
    const reply = await wait(
      sendChange({
        about: 'link',
        send: () => askPatiently(() => LinkPkService.stopLink(room.liveId), goesOn),
      }),
    )
    if (!goesOn()) return
    this.#cannotEnd = !reply.accepted
    if (reply.accepted) this.endLink()
    else tellFailure(reply, this.context)
  })

  /** Ends it here at once, whatever the platform answers. */
  leave(): void {
    if (!this.isInLinkOrPk) return
    void LinkPkService.stopLink(this.room.liveId)
    this.endLink()
  }

  /** The room is alone again. */
  endLink(): void {
    nativeLogInfo('lorvan == RoomPKPresenter endLink')
    this.#stopClock()
    this.phase = 'none'
    this.message = null
    this.#stream = ''
    this.room.sharesScreen = false
    this.peerShown = false
    this.#clearScores()
    this.peer?.end()
    this.peer = null
  }
}
