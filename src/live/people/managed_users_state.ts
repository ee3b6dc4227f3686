import { observable } from 'mobx'
import { present } from '../../models/record'
import { nameOf } from '../../models/user_info_model'
import type { ActionReply, ManagedUserList, VerifyInfo } from '../../net/live/room_manage_info'
import { RoomManageNetManager } from '../../net/live/room_manage_net_manager'
import type { ServiceReply } from '../../net/service_reply'
import { type PageContext, PageState } from '../../platform/pages/page_state'
import { showActionSheet } from '../../ui/dialogs/action_sheet'
import { showToast } from '../../ui/dialogs/toast'
import { PagedList } from '../../ui/lists/paged_list'
import type { LiveRoom } from '../live_room'
import { sendMeasure } from './send_measure'

/** Muted, kicked, or an administrator: as the service names the lists. */
export type ManagedKind = 'forbids' | 'kicks' | 'managers'

/** The room whose people they are. The live's id is empty outside a live. */
export type ManagedRoom = Pick<LiveRoom, 'hostUid' | 'liveId'>

const REVOKE = 'del_manager'
/** So long after the last "撤销" nobody taps on, in milliseconds. */
const CALM = 1000
/** The service may have done something else than it was asked for. */
const isRevoked = ({ action }: Partial<ActionReply>) => !action || action === REVOKE

/** One of the lists of those whom a room treats in a special way, and the way to take that back. */
export class ManagedUsersState extends PageState {
  readonly list = new PagedList(this, {
    ask: () => RoomManageNetManager.fetchRoomManagerList(this.room.hostUid, this.context),
    read: (reply: ActionReply) => ({ rows: this.#groupOf(reply)?.users ?? null }),
    keyOf: (user: VerifyInfo) => user.id,
  })
  /** Whose "撤销" is on its way. */
  readonly revoking = observable.set<number>()
  /** Who has been let off leaves an empty place for a moment: no other row comes under a finger that taps on. */
  readonly gone = observable.set<number>()
  #stopTidying = () => {}

  constructor(
    parent: PageState | PageContext,
    readonly room: ManagedRoom,
    readonly kind: ManagedKind,
  ) {
    super(parent)
  }

  protected override start(): void {
    void this.list.load()
  }

  #groupOf(reply: ActionReply | undefined): ManagedUserList | null {
    return reply?.data?.[this.kind] ?? null
  }

  /** How many there are by the service's count, and how many the room may have. */
  get counts(): string {
    const { rows, answers } = this.list
    if (!answers[0]) return '--'
    const { len, total, users } = this.#groupOf(answers[0]) ?? {}
    const listed = present(users).length
    const left = rows.filter(({ id }) => !this.gone.has(id)).length
    return `${Math.max(0, (len ?? listed) - (listed - left))}/${total ?? 0}`
  }

  /** An administrator is asked about first. `dark`: over a live room. */
  revoke(user: VerifyInfo, { dark = false } = {}): void {
    if (this.kind !== 'managers') {
      void this.#revoke(user)
      return
    }
    const message = `确认将“${nameOf(user)}”的直播间${dark ? '场控' : '管理'}权限撤销`
    const confirm = { label: '确定', isDestructive: true, onTap: () => void this.#revoke(user) }
    showActionSheet(this.context, [confirm], { message, dark })
  }

  async #revoke({ id: uid }: VerifyInfo): Promise<void> {
    if (this.revoking.has(uid)) return
    this.revoking.add(uid)
    const measure = {
      outcome: [this.kind, false] as const,
      send: () => this.#askToRevoke(uid),
      onDone: (record: Partial<ActionReply>) => {
        if (isRevoked(record)) this.#letGo(uid)
      },
    }
    const reply = await sendMeasure(this.room, uid, measure, this.context)
    this.revoking.delete(uid)
    if (!reply.accepted) showToast(reply.text, this.context)
    else if (this.kind === 'managers' && isRevoked(reply.record)) showToast('撤销成功', this.context)
  }

  #letGo(uid: number): void {
    this.gone.add(uid)
    this.#stopTidying()
    this.#stopTidying = this.after(CALM, () => {
      for (const one of this.gone) this.list.remove(one)
      this.gone.clear()
    })
  }

  #askToRevoke(uid: number): Promise<ServiceReply<Partial<ActionReply>>> {
    const { hostUid, liveId } = this.room
    if (this.kind === 'forbids') return RoomManageNetManager.removeMute(hostUid, uid)
    if (this.kind === 'kicks') return RoomManageNetManager.removeKick(hostUid, uid)
    return RoomManageNetManager.handleManageAction(REVOKE, liveId, hostUid, uid, this.context)
  }
}
