import { details, int, list, type RecordOf, record, text } from '../../models/record'
import { replyStatus } from '../../models/reply_status'

/** How far a user has come as a noble. */
export const NobleLevelProgress = record({
  ...details({ uid: int }),
  /** Empty without a rank. */
  name: text,
  icon: text,
  iconLarge: text.from('iconl'),
  /** Of the next rank. */
  iconNext: text.from('iconn'),
  /** 0 without a rank. */
  level: int,
  /** Spent so far. */
  exp: int,
  /** To be spent to keep the rank. */
  maintain: int,
  /** To be spent for the next rank. 0 at the top. */
  promotion: int,
  /** What counts as spent towards the next rank. */
  rexp: int,
  /** The end of the scale at the top. */
  maxExp: int.from('max_exp'),
}).orText()
export type NobleLevelProgress = RecordOf<typeof NobleLevelProgress>

export const NobleLevelReply = record({ ...replyStatus, data: NobleLevelProgress })
export type NobleLevelReply = RecordOf<typeof NobleLevelReply>

export const NobleRankEntry = record({ name: text, pic: text }).orText()
export type NobleRankEntry = RecordOf<typeof NobleRankEntry>

/** `icon` is small, `img` is shown when the privilege is opened. */
export const NoblePrivilege = record({
  name: text,
  icon: text,
  img: text,
  body: text,
  ...details({ title: text }),
}).orText()
export type NoblePrivilege = RecordOf<typeof NoblePrivilege>

/** A tab of the page that explains the ranks. */
export const NoblePrivilegeTab = record({
  tab: text,
  ...details({ desc: text }),
  ranks: list(NobleRankEntry).from('nobles'),
  privileges: list(NoblePrivilege).from('privilege'),
}).orText()
export type NoblePrivilegeTab = RecordOf<typeof NoblePrivilegeTab>

export const NobleDescReply = record({ ...replyStatus, tabs: list(NoblePrivilegeTab).from('data') })
export type NobleDescReply = RecordOf<typeof NobleDescReply>
