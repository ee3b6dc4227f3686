import { present } from '../../models/record'
import { type Change, sendChange } from '../../net/changes'
import type { ActionReply } from '../../net/live/room_manage_info'
import { RoomManageNetManager } from '../../net/live/room_manage_net_manager'
import type { ServiceReply } from '../../net/service_reply'
import type { PageContext } from '../../platform/pages/page_state'
import type { ManagedKind, ManagedRoom } from './managed_users_state'

/** In which list of the room somebody is found when it was carried out, or no more; and whether for ever. */
export type Outcome = readonly [kind: ManagedKind, isListed: boolean, forEver?: boolean]

type Measure = Pick<Change<Partial<ActionReply>, ActionReply>, 'send' | 'onDone'> & {
  /** Null where no list tells. */
  outcome: Outcome | null
}

/** Changes how a room treats one of its people. After a lost answer its lists tell whether it was done. */
export function sendMeasure(
  { hostUid }: ManagedRoom,
  uid: number,
  { outcome, ...change }: Measure,
  context: PageContext,
): Promise<ServiceReply<Partial<ActionReply>>> {
  const about = `${uid} at ${hostUid}`
  if (!outcome) return sendChange({ about, ...change })
  const [kind, isListed, forEver] = outcome
  return sendChange({
    about,
    ...change,
    ask: () => RoomManageNetManager.fetchRoomManagerList(hostUid, context),
    isDone({ data }) {
      // An empty list may be left out.
      const found = present(data?.[kind]?.users).find(user => user.id === uid)
      const deadline = found?.deadline ?? null
      const isAsLong = forEver === undefined || deadline === null || isForEver(deadline) === forEver
      return !!found === isListed && isAsLong
    },
  })
}

const YEAR = 365 * 86_400

/** The service gives no moment, or one that nobody will see. */
function isForEver(deadline: number): boolean {
  return deadline <= 0 || deadline > Date.now() / 1000 + YEAR
}
