/*
 * Builds the packets that tell a room about its link with another room and about a fight between
 * them. One duet looks different from its two ends, so most builders take a `liveId` and let
 * `sidesOf` put that room first. `pkStart` extends the packet of `linkStart`, while `pkRanks` and
 * `pkResult` share `ranks`. No state is kept: all comes from the duet and the contest, and from
 * the clock for what is left of a fight.
 */
import type { Contest } from '../world/contest'
import type { Duet } from '../world/duets'
import type { Room } from '../world/rooms'
import type { User } from '../world/user'
import { type RoomItem, seen } from './room_items'

/** The three seconds in which broadcasters who are linked get ready. */
const introduction = 3
const best = 3

/**
 * Milliseconds become whole seconds, rounded down: 1999 gives 1.
 */
const seconds = (time: number) => Math.floor(time / 1000)
const flag = (is: boolean) => (is ? 1 : 0)

function side({ id, begun, contest }: Duet, room: Room, other: Room) {
  const { gender, level, nick, portrait, description, location } = room.creator
  const link_info = {
    live_Id: room.id,
    link_Id: id,
    pk_Id: contest?.id ?? '',
    target_live_id: other.id,
    target_user_id: other.creator.id,
    begin_time: seconds(begun),
    end_time: 0,
  }
  return { id: room.creator.id, gender, level, nick, portrait, description, location, link_info }
}

/** The two as one of their rooms sees them: itself first. */
function sidesOf({ rooms: [one, other] }: Duet, liveId: string): [home: Room, away: Room] {
  // Any id but that of the first room counts as the second's, so `liveId` has to belong to the
  // duet.
  return one.id === liveId ? [one, other] : [other, one]
}

export function linkStart(duet: Duet, liveId: string, tp: 'link_start' | 'join_link_room'): RoomItem {
  const [home, away] = sidesOf(duet, liveId)
  // The stream is the other room's, as each side is told where to find its partner.
  return {
    tp,
    linkid: duet.id,
    stream_addr: away.stream_addr,
    home: side(duet, home, away),
    away: side(duet, away, home),
  }
}

/** During the penalty "countdown" is 0 and "penalty_time" what is left of it. */
export function pkStart(
  duet: Duet,
  contest: Contest,
  liveId: string,
  tp: 'pk_start' | 'link_pk_start' | 'join_pk_room',
): RoomItem {
  // Rounded up, so that 1200 ms still count as 2 seconds and 0 appears only once the time has
  // come. A moment in the past gives 0, not a negative number.
  const left = (time: number) => Math.max(0, Math.ceil((time - Date.now()) / 1000))
  const isDecided = contest.stage !== 'fight'
  // `tp` stands after the spread and so replaces the 'link_start' that was passed on.
  return {
    ...linkStart(duet, liveId, 'link_start'),
    tp,
    pkid: contest.id,
    countdown: left(contest.decided),
    penalty_time: isDecided ? left(contest.over) : contest.penaltyTime,
    animation_cd: introduction,
  }
}

/**
 * Scores are marked by user id, so both rooms can get the same packet.
 */
export const pkScore = ({ rooms }: Duet, contest: Contest): RoomItem => ({
  tp: 'pk_blood',
  income: rooms.map(({ creator: { id } }) => ({ uid: id, num: contest.score(id) })),
})

/**
 * The first three backers of each side are taken in the order in which the contest gives them;
 * that order decides who is shown. A side without backers gets an empty list.
 */
function ranks(duet: Duet, contest: Contest, liveId: string) {
  const [rank_list, other_rank] = sidesOf(duet, liveId).map(({ creator }) =>
    contest
      .backers(creator.id)
      .slice(0, best)
      .map(({ user, gold, isFirst, isBest }) => ({
        user: seen(user),
        gold_num: gold,
        first_blood: flag(isFirst),
        mvp: flag(isBest),
      })),
  )
  return { rank_list, other_rank }
}

export const pkRanks = (duet: Duet, contest: Contest, liveId: string): RoomItem => ({
  tp: 'pk_round_rank',
  ...ranks(duet, contest, liveId),
})

export const pkResult = (duet: Duet, contest: Contest, liveId: string): RoomItem => ({
  tp: 'pk_end_res',
  ...ranks(duet, contest, liveId),
  win_uid: contest.winner,
})

/** From somebody who would like to be linked, or to fight. */
export const invitation = (from: User, link_id: string, tp: 'link_invite' | 'pk_invite'): RoomItem => ({
  tp,
  u: { ...seen(from), location: from.location },
  link_id,
})
