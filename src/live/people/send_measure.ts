import { type Change, sendChange } from '../../net/changes'
import type { ActionReply } from '../../net/live/room_manage_info'
import { RoomManageNetManager } from '../../net/live/room_manage_net_manager'
import type { ServiceReply } from '../../net/service_reply'
import type { PageContext } from '../../platform/pages/page_state'
import type { ManagedKind, ManagedRoom } from './managed_users_state'

/** In which list of the room somebody is found when it was carried out, or no more. */
export type Outcome = readonly [kind: ManagedKind, isListed: boolean]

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
  const [kind, isListed] = outcome
  return sendChange({
    about,
    ...change,
    ask: () => RoomManageNetManager.fetchRoomManagerList(hostUid, context),
    isDone: ({ data }) => {
      const users = data?.[kind]?.users
      return !!users && users.some(user => user?.id === uid) === isListed
    },
  })
}
