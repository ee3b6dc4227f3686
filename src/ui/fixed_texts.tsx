/*
 * Gives ready `TextLabel` elements, some with wording of their own, others that style the text
 * they are handed. They are plain functions without hooks or state, so they can be called anywhere
 * in a view's markup. The room owner's label gets its text from `roomOwnerName`, which can be
 * called alone for the bare string.
 */
import { truncateText } from '../base/utils/common_util'
import type { UserInfoModel } from '../models/user_info_model'
import { TextLabel } from './text_label'

export function buildRealNameNoticeText() {
  return (
    <TextLabel
      text={'根据相关法规，直播需要实名认证\n实名认证不涉及金钱账户\n认证信息星澜直播会严格保密'}
      style={{ color: 'var(--text-title)', fontSize: 18, lineHeight: 1.5 }}
      textAlign="center"
    />
  )
}

export function buildCloseFriendPromoText() {
  return (
    <TextLabel text="蜜友专属，另有海量私房照！" style={{ color: '#000', fontSize: 17, fontWeight: 500 }} />
  )
}

export function buildBarragePromoText() {
  return <TextLabel text="酷炫弹幕，直播间最靓的仔距你只有一步" style={{ color: '#97999a', fontSize: 12 }} />
}

export function buildLiveTitleLabel() {
  return <TextLabel text="直播标题" style={{ color: '#c3c3c1', fontSize: 18, lineHeight: 1.2 }} />
}

export function buildLiveEndedLabel() {
  return <TextLabel text="直播已结束" style={{ color: '#fff', fontSize: 20 }} />
}

export function buildContributionRankLabel() {
  return <TextLabel text="用户贡献榜" style={{ color: '#fff', fontSize: 14 }} />
}

/** The value side of a settings row. */
export function buildGreyLabelText(text: string) {
  return <TextLabel text={text} style={{ color: 'var(--text-hint)', fontSize: 15 }} maxLines={1} />
}

/** The title side of a settings row. */
export function buildDarkLabelText(text: string) {
  return (
    <TextLabel
      text={text}
      style={{ color: 'var(--text-title)', fontSize: 15, fontWeight: 700 }}
      maxLines={1}
    />
  )
}

/**
 * Leaves `maxLines` to the label's default, unlike the two settings labels above.
 */
export function buildSmallGreyText(text: string) {
  return <TextLabel text={text} style={{ color: '#606060', fontSize: 11 }} />
}

/** The name on a room's tile: the nick, or the id of a user without one. */
export function roomOwnerName(owner: Pick<UserInfoModel, 'nick' | 'id'>): string {
  // With `||` an empty nick falls back to the id just as a missing one does: nick '' and id 12345
  // hand on '12345'. Either goes through the same limit of 8.
  return truncateText(owner.nick || String(owner.id), 8, '...')
}

/**
 * The name is shortened by `roomOwnerName` first; `maxLines` then limits the label itself to one
 * line.
 */
export function buildRoomOwnerNameText(owner: Pick<UserInfoModel, 'nick' | 'id'>) {
  return (
    <TextLabel
      text={roomOwnerName(owner)}
      style={{ color: '#fff', fontSize: 13, fontWeight: 500 }}
      maxLines={1}
    />
  )
}
