import { observableShallow, reaction } from 'mobx'
import { AnalyticsTracker } from '../../base/analytics_tracker'
import { appLifecycle } from '../../platform/host/app_lifecycle'
import { nativeLogInfo } from '../../platform/log'
import { showConfirmDialog } from '../../ui/dialogs/confirm_dialog'
import { CrossingsState } from '../crossings'
import { LayerState, layer } from '../layer'
import { type ItemTakers, isBigSpeaker, type RoomBarrageMessage } from '../room_messages'
import styles from './barrage_layer.module.css'
import { GiftBarrage } from './gift_barrage'

const CROSSING = 9000
const LANES = 3

interface Crossing {
  id: number
  message: RoomBarrageMessage
}

/** Lines that people paid for. They cross the picture in three lanes; what finds no free lane waits its turn. */
export class BarrageState extends LayerState {
  @observableShallow accessor lanes: (Crossing | null)[] = Array(LANES).fill(null)
  #queue: RoomBarrageMessage[] = []
  #nextId = 1

  override readonly items: ItemTakers = {
    barrage: message => this.add(message),
    room_boardcast: message => this.add(message),
  }

  protected override start(): void {
    this.own(reaction(() => this.#crossings?.isFree, this.#dispatch))
  }

  /** The first lane lies there, where others pass, too. */
  get #crossings(): CrossingsState | null {
    return this.room.layer(CrossingsState)
  }

  add(message: RoomBarrageMessage): void {
    if (appLifecycle.isUnseen) return
    this.#queue.push(message)
    this.#dispatch()
  }

  readonly #dispatch = (): void => {
    const lane = this.lanes.indexOf(null, this.#crossings?.isFree ? 0 : 1)
    const message = lane < 0 ? undefined : this.#queue.shift()
    if (!message) return
    this.lanes[lane] = { id: this.#nextId++, message }
    if (lane === 0) this.#crossings?.ask(CROSSING)
    this.after(CROSSING, () => {
      this.lanes[lane] = null
      this.#dispatch()
    })
    this.#dispatch()
  }

  /** Whether a tap leads to the room from which it was called out to everybody. */
  leadsElsewhere(message: RoomBarrageMessage): boolean {
    const { liveId, goToRoom } = this.room
    return isBigSpeaker(message) && !!message.liveid && message.liveid !== liveId && goToRoom !== undefined
  }

  showSender(message: RoomBarrageMessage): void {
    const { liveId, hostUid } = this.room
    if (isBigSpeaker(message)) {
      AnalyticsTracker.trackClick({
        eid: 'live_broad_click',
        live_id: liveId,
        live_uid: String(hostUid),
        type: 2,
      })
    }
    this.room.showPerson(message.from)
  }

  jumpRoom({ liveid }: RoomBarrageMessage): void {
    nativeLogInfo(`GiftBarrage jumpRoom ${liveid}`)
    showConfirmDialog(this.context, '是否切换直播间', {
      onConfirm: () => this.room.goToRoom?.(liveid ?? '', 'barrage'),
    })
  }
}

function BarrageArea({ state }: { state: BarrageState }) {
  return (
    <div className={styles.area}>
      {state.lanes.map((crossing, lane) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a lane is its place
        <div key={lane} className={styles.lane}>
          {crossing && (
            <GiftBarrage
              key={crossing.id}
              message={crossing.message}
              onTap={
                state.leadsElsewhere(crossing.message) ? () => state.jumpRoom(crossing.message) : undefined
              }
              onSenderTap={() => state.showSender(crossing.message)}
            />
          )}
        </div>
      ))}
    </div>
  )
}

export const barrageLayer = layer(BarrageState, { overlay: BarrageArea })
