import { observableRef } from 'mobx'
import { observer } from 'mobx-react-lite'
import { ShareTarget } from '../../channels/share_channel'
import { type PageContext, PageState } from '../../platform/pages/page_state'
import { usePageState } from '../../platform/pages/page_views'
import { localImageUrl } from '../../ui/pictures/image_url'
import type { BroadcasterLivePageState } from '../broadcaster_live_page_state'
import styles from './start_live_share_selector.module.css'

const TARGETS = [
  { target: ShareTarget.wechat, name: '微信', icon: 'white_wx_fri_share', color: '#6ac35f' },
  { target: ShareTarget.moments, name: '朋友圈', icon: 'white_wx_circle_share', color: '#6ac35f' },
  { target: ShareTarget.qq, name: 'QQ', icon: 'white_qq_fri_share', color: '#23a0f0' },
  { target: ShareTarget.qqZone, name: 'QQ空间', icon: 'white_qq_zone_share', color: '#f5be3f' },
]

const TIP = 2600

export class ShareSelectorState extends PageState {
  /** Over the target that was tapped, for a moment. */
  @observableRef accessor tip: { target: ShareTarget; text: string } | null = null
  #hideTip = () => {}

  constructor(
    parent: PageState | PageContext,
    readonly room: BroadcasterLivePageState,
  ) {
    super(parent)
  }

  toggleTarget(target: ShareTarget, name: string): void {
    const isOpen = this.room.shareTarget !== target
    this.room.shareTarget = isOpen ? target : null
    this.tip = { target, text: `${name}分享已${isOpen ? '打开' : '关闭'}` }
    this.#hideTip()
    this.#hideTip = this.after(TIP, () => {
      this.tip = null
    })
  }
}

/** Where the live is shared as soon as it has begun: one place at most. */
export const StartLiveShareSelector = observer(function StartLiveShareSelector(props: {
  room: BroadcasterLivePageState
}) {
  const state = usePageState(parent => new ShareSelectorState(parent, props.room))
  const { tip, room } = state
  return (
    <div className={styles.row}>
      {TARGETS.map(({ target, name, icon, color }) => (
        <button
          key={target}
          type="button"
          className={styles.target}
          data-reach
          aria-label={`分享到${name}`}
          aria-pressed={target === room.shareTarget}
          style={target === room.shareTarget ? { background: color } : undefined}
          onClick={() => state.toggleTarget(target, name)}
        >
          <img src={localImageUrl(icon)} alt="" width={18} height={18} />
          {tip && tip.target === target && (
            <span
              className={styles.tip}
              role="status"
              style={{ backgroundImage: `url(${localImageUrl('select_share_item_tip')})` }}
            >
              {tip.text}
            </span>
          )}
        </button>
      ))}
    </div>
  )
})
