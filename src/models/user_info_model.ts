import { lineOf, truncateText } from '../base/utils/common_util'
import {
  anything,
  bool,
  details,
  type Field,
  int,
  isObject,
  later,
  list,
  present,
  type RecordOf,
  record,
  text,
  wholeSource,
} from './record'
import { replyStatus } from './reply_status'

/** A user's noble rank. */
export const NobleLevelInfo = record({
  level: int,
  ...details({
    icon: text,
    icon_long: text,
    /** Colour of the nickname. */
    nick_color: text,
    name: text,
  }),
}).orText()
export type NobleLevelInfo = RecordOf<typeof NobleLevelInfo>

/** Whether a portrait has been reviewed. */
export const PortraitAlbumState = record({ status: int, type: text }).orText()
export type PortraitAlbumState = RecordOf<typeof PortraitAlbumState>

export const VerifyExtraInfo = record({
  ...details({
    show: bool,
    tips: text,
    /** The user id, here as a text. */
    uid: text,
    new_portrait_album: list(PortraitAlbumState),
    portrait_album: list(PortraitAlbumState),
  }),
}).orText()
export type VerifyExtraInfo = RecordOf<typeof VerifyExtraInfo>

export const VideoInfoModel = record({
  /** Rotation in degrees. */
  angle: int,
  /** Milliseconds. */
  duration: int,
  height: int,
  width: int,
  cover: text,
  url: text,
})
export type VideoInfoModel = RecordOf<typeof VideoInfoModel>

export const RankSpecialEffect = record({ is_done: bool, rank_type: text, rank: int })
export type RankSpecialEffect = RecordOf<typeof RankSpecialEffect>

/** A piece of a chat line, or a user's medal. */
export interface MsgSpan {
  /** 1 text, 2 italic text, 3 picture, 4 name of `user`, 5 `user` with badges, 6 mention of `user`, 7 heart. */
  typ: number
  /** The text, or the picture's address. */
  c: string | null
  /** The text's colour, "#RRGGBB". */
  clr: string | null
  /** Above 0: a guard. */
  guard_type: number
  /** Above 0: not shown. */
  hide: number
  /** A picture's height divided by its width. */
  ratio: number
  /** Colour of a heart: 1 green, 2 red, 3 yellow, any other blue. */
  res_id: number
  user: UserInfoModel | null
  rank_spe_effect: RankSpecialEffect | null
}

export const MsgSpan: Field<MsgSpan | null> = record(
  {
    typ: int.or(1),
    c: text,
    hide: int.or(0),
    ratio: anything.or(1).to(ratioOf),
    user: later((): Field<UserInfoModel | null> => UserInfoModel),
    ...details({
      clr: text,
      guard_type: int.or(0),
      res_id: int.or(0),
      rank_spe_effect: RankSpecialEffect,
    }),
  },
  { title: 'MsgSpan', prints: ['typ', 'c', 'clr', 'rank_spe_effect', 'guard_type', 'user'] },
)

/** Services send the ratio as a number or as a text. */
function ratioOf(json: unknown): number {
  const ratio = Number.parseFloat(String(json))
  return Number.isFinite(ratio) ? ratio : 1
}

/** Of an album, and of a person's tags: thousands would stop whoever looks at them. */
const MOST_ITEMS = 200

/** What nobody sees: a name of nothing else would hide who it is. */
const UNSEEN = /^[\s\p{Cc}\p{Cf}\p{Default_Ignorable_Code_Point}\u2800\uFFFC]*$/u

/** A name, a place, a job: on one line, and no view is filled by it, whatever somebody has managed to store there. */
export const shortText = text.to(written => (UNSEEN.test(written) ? '' : lineOf(written)))

/** A user's profile, as every feature shares it. Hold it by reference: nobody changes it, it is replaced. */
export const UserInfoModel = record(
  {
    /** 0 when there is no such user. */
    id: int.or(0),
    ...details({
      level: int.or(0),
      /** The level as a broadcaster. */
      zlevel: int.or(0),
      /** 1 is male, any other value female. */
      gender: int.or(0),
      gmutex: int.or(0),
      norta_verify: int.or(0),
      register_at: int.or(0),
      verified: int.or(0),
      /** Diamonds given so far. */
      consume: int.or(0),
      /** 2: the account has been deleted. */
      updated: int.or(0),
      app_name: text,
      /** "yyyy-MM-dd" */
      birth: text,
      /** The line that the user wrote about themselves. */
      description: text,
      emotion: shortText,
      hometown: shortText,
      location: shortText,
      nick: shortText,
      portrait: text,
      /** Cover of the user's live room. */
      live_cover: text,
      profession: shortText,
      third_platform: text,
      verified_reason: shortText,
      education: shortText,
      albums: list(text, MOST_ITEMS),
      like_tags: list(text, MOST_ITEMS),
      videos: list(VideoInfoModel, MOST_ITEMS),
      /** Centimetres. */
      height: int.or(0),
      num_followers: int.or(0),
      num_followings: int.or(0),
      num_mutuals: int.or(0),
      new_user: int.or(0),
      is_manager: int.or(0),
      /** 1: a super manager. */
      role: int.or(0),
      noble: NobleLevelInfo,
      verify_extra: VerifyExtraInfo,
      /** Whether the close-friend tier is open between the viewer and this user. Null: not asked for. */
      is_private_friend: bool,
      private_albums: list(text, MOST_ITEMS),
      private_videos: list(VideoInfoModel, MOST_ITEMS),
      medals: list(MsgSpan).to(present),
    }),
    /** The JSON as it came. The session stores this, so that fields unknown here survive. */
    raw: wholeSource,
  },
  {
    prints: [
      'albums',
      'like_tags',
      'num_mutuals',
      'height',
      'consume',
      'new_user',
      'num_followers',
      'num_followings',
      'education',
      'gender',
      'gmutex',
      'id',
      'norta_verify',
      'register_at',
      'verified',
      'updated',
      'app_name',
      'birth',
      'description',
      'emotion',
      'hometown',
      'location',
      'nick',
      'portrait',
      'live_cover',
      'profession',
      'third_platform',
      'verified_reason',
      'verify_extra',
    ],
  },
).orText()
export interface UserInfoModel extends RecordOf<typeof UserInfoModel> {}

export function isDeletedAccount({ updated }: Pick<UserInfoModel, 'updated'>): boolean {
  return updated === 2
}

/** The picture of a user's room. */
export function coverOrPortrait(user: UserInfoModel): string | null {
  return user.live_cover || user.portrait
}

/** The nick, or the id of a user without one. */
export function nameOf(user: Pick<UserInfoModel, 'nick' | 'id'> | null | undefined): string {
  return user?.nick || String(user?.id || '')
}

/** The name on a room's tile. */
export function roomOwnerName(owner: Pick<UserInfoModel, 'nick' | 'id'>): string {
  return truncateText(nameOf(owner), 8, '...')
}

/** The user in an answer that was asked for one: without a user it is unreadable. */
export const UserOfAnswer = UserInfoModel.prepare(answer => (isObject(answer) ? answer.user : answer))

/** An answer that tells what has become of a user's profile. */
export const UserInfoResponse = record({ ...replyStatus, user: UserInfoModel })
export type UserInfoResponse = RecordOf<typeof UserInfoResponse>
