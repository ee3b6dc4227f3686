import { observable } from 'mobx'
import { getEnvironment } from '../../channels/base_channel'
import { StreamPlugin } from '../../channels/stream_plugin'
import { LayerState, layer } from '../layer'
import { RoomVideoState } from '../video/video_layer'
import styles from './stream_debug_layer.module.css'

/** After this the room has what it needs. */
const DELAY = 3000
const REFRESH = 2000

/** For people who test: how the room's stream does. */
export class StreamDebugPanelState extends LayerState {
  @observable accessor entryVisible = false
  @observable accessor expanded = false
  @observable accessor pullInfo = ''
  /** A viewer sends no stream. */
  readonly pushInfo = '未接入'
  #stopRefresh = () => {}

  protected override start(): void {
    this.after(DELAY, () => void this.#decide())
  }

  #decide = this.once(async wait => {
    const environment = await wait(getEnvironment())
    this.entryVisible = environment === 'test' || isDebugUser(this.room.ownUid)
  })

  toggle(): void {
    this.expanded = !this.expanded
    this.#stopRefresh()
    if (!this.expanded) return
    void this.fetchPullInfo()
    this.#stopRefresh = this.every(REFRESH, () => void this.fetchPullInfo())
  }

  readonly fetchPullInfo = this.once(async wait => {
    const id = this.room.layer(RoomVideoState)?.player.pullerId ?? null
    this.pullInfo = id !== null ? await wait(StreamPlugin.getDebugInfo(id).catch(() => 'null')) : 'null'
  })
}

function isDebugUser(uid: number): boolean {
  return import.meta.env.VITE_DEBUG_USERS.split(',').some((id: string) => Number(id) === uid && uid > 0)
}

export const streamDebugLayer = layer(StreamDebugPanelState, {
  overlay: ({ state }) =>
    state.entryVisible && (
      <button type="button" className={styles.panel} onClick={() => state.toggle()}>
        {state.expanded ? (
          <span className={styles.info}>
            拉流信息:{'\n'}
            {state.pullInfo}
            {'\n\n'}推流信息:{'\n'}
            {state.pushInfo}
          </span>
        ) : (
          '调试信息'
        )}
      </button>
    ),
})
