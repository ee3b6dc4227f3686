import type { BillboardRequest } from '../../net/live/room_manage_net_manager'

export type BoardPeriod = BillboardRequest['type']

export const BOARD_PERIODS: readonly BoardPeriod[] = ['day', 'week', 'month']

const DAY = 86_400
const BEFORE = { day: 'yesterday', week: 'lastweek', month: 'lastm' } as const

/** How the service is asked for the period that runs, or with `isHistory` for the one before it. */
export function boardPeriodParams(
  type: BoardPeriod,
  isHistory: boolean,
  now = new Date(),
): Pick<BillboardRequest, 'type' | 'subtyp' | 'timestamp'> {
  const seconds = Math.floor(now.getTime() / 1000)
  if (!isHistory) return { type, subtyp: type, timestamp: seconds }
  const moment = {
    day: seconds - DAY,
    week: seconds - 7 * DAY,
    // Every month has a 28th.
    month: new Date(now.getFullYear(), now.getMonth() - 1, Math.min(now.getDate(), 28)).getTime() / 1000,
  }
  return { type, subtyp: BEFORE[type], timestamp: moment[type] }
}
