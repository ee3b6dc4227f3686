import { observableRef } from 'mobx'
import { refreshOwnProfile } from '../../app/session/own_profile'
import { UserManager } from '../../app/session/user_manager'
import type { NobleLevelProgress } from '../../net/money/noble_records'
import { UserNetManager } from '../../net/people/user_net_manager'
import { nativeLogInfo } from '../../platform/log'
import type { PageContext } from '../../platform/page_state'
import { shared, UsersOwn } from '../../platform/shared'
import { showToast } from '../../ui/dialogs/toast'

/** How far the user has come as a noble; a new panel shows what the last one knew. */
export class NobleStripState extends UsersOwn {
  @observableRef accessor progress: NobleLevelProgress | null = null

  /** A new rank is soon seen on all the user's badges. */
  readonly load = this.latest(async (wait, context: PageContext) => {
    const uid = shared(UserManager).currentUser?.id ?? 0
    const reply = await wait(UserNetManager.loadNobleLevelInfo(uid, context, { aggs: 'iconn' }))
    if (reply.accepted) {
      const { data } = reply.record
      if ((data?.level ?? 0) !== (this.progress?.level ?? 0)) void refreshOwnProfile(context)
      this.progress = data
      return
    }
    nativeLogInfo(`lorvan == Gift loadNobleInfo error ${reply.code} ${reply.message}`)
    if (context.mounted && reply.text) showToast(reply.message, context)
  })
}

/** What the bar shows. Shares are from 0 to 1. */
export interface NobleProgressValues {
  value: number
  /** Where the mark is that must be reached to keep the rank. */
  keepRatio: number
  targetText: string
  keepValue: string
  keepLabel: string
}

export function nobleProgressOf(info: NobleLevelProgress | null): NobleProgressValues {
  const { exp, promotion, rexp, maintain, maxExp } = info ?? {}
  const end = promotion || maxExp || 0
  if (!exp || end <= 0) return { value: 0, keepRatio: 0, targetText: '', keepValue: '', keepLabel: '' }
  const reached = rexp ?? 0
  const kept = maintain ?? 0
  return {
    value: Math.min(1, reached / end),
    keepRatio: kept / end,
    targetText: promotion ? `距离升级${Math.max(0, promotion - reached)}` : 'MAX',
    keepValue: kept > 0 ? String(kept) : '',
    keepLabel: kept > 0 ? '保级值' : '',
  }
}
