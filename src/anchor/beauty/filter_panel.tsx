import { observer } from 'mobx-react-lite'
import type { FilterItem } from '../../net/anchor/filter_list'
import { onNetworkBack } from '../../platform/host/connectivity'
import { type PageContext, PageState } from '../../platform/pages/page_state'
import { usePageState } from '../../platform/pages/page_views'
import { Button } from '../../ui/controls/button'
import { ProgressRing } from '../../ui/controls/progress_ring'
import { Slider } from '../../ui/controls/slider'
import { Icon } from '../../ui/pictures/icon'
import { NetworkImage } from '../../ui/pictures/network_image'
import type { RoomVideoSenderState } from '../sender/room_video_sender_state'
import type { BeautyController } from './beauty_controller'
import styles from './beauty_sheet.module.css'

export interface BeautyPanelProps {
  beauty: BeautyController
  sender: RoomVideoSenderState
}

class FilterPanelState extends PageState {
  constructor(
    parent: PageState | PageContext,
    private readonly props: BeautyPanelProps,
  ) {
    super(parent)
  }

  protected override start(): void {
    void this.updateFilters()
    this.own(onNetworkBack(() => this.props.beauty.filtersFailed && void this.updateFilters()))
  }

  updateFilters(): Promise<void> {
    return this.props.beauty.updateFilters(this.props.sender)
  }
}

/** The looks to choose from, and how strong the chosen one is. */
export const FilterPanel = observer(function FilterPanel(props: BeautyPanelProps) {
  const state = usePageState(parent => new FilterPanelState(parent, props))
  const { beauty, sender } = props
  return (
    <div className={styles.panel}>
      <div className={styles.slider}>
        {beauty.filterId !== 0 && (
          <Slider
            label="滤镜强度"
            max={100}
            value={beauty.filterStrengthOf(beauty.filterId)}
            onChange={value => beauty.setFilterStrength(value, sender)}
          />
        )}
      </div>
      <div className={styles.row} data-own-drag>
        {beauty.filters.map(filter => (
          <FilterCell
            key={filter.id}
            beauty={beauty}
            filter={filter}
            onTap={() => void beauty.chooseFilter(filter.id, sender)}
          />
        ))}
        {beauty.filtersFailed && (
          <div className={styles.failed} role="status">
            滤镜加载失败
            <Button
              look="white"
              size="small"
              busy={beauty.updateFilters.busy}
              onTap={() => void state.updateFilters()}
            >
              刷新
            </Button>
          </div>
        )}
      </div>
    </div>
  )
})

interface FilterCellProps {
  beauty: BeautyController
  filter: FilterItem
  onTap: () => void
}

const FilterCell = observer(function FilterCell({ beauty, filter, onTap }: FilterCellProps) {
  const { id, name, icon, downloading } = filter
  const selected = id === beauty.filterId
  const strength = beauty.filterStrengthOf(id)
  return (
    <button type="button" className={styles.item} aria-pressed={selected} onClick={onTap}>
      {selected ? (
        <span className={`${styles.thumb} ${styles.chosen}`}>
          {id === 0 ? <Icon name="live_beauty_check" size={24} /> : strength}
        </span>
      ) : (
        <span className={styles.thumb}>
          {id === 0 ? (
            <Icon name="live_filter_0" size={50} />
          ) : (
            <NetworkImage url={icon} width={50} height={50} fallback="live_filter_0" />
          )}
          {!beauty.isFilterReady(id) && (
            <Icon className={styles.mark} name="live_beauty_download" size={15} />
          )}
          {downloading && (
            <span className={styles.busy}>
              <ProgressRing size={20} />
            </span>
          )}
        </span>
      )}
      {selected && id !== 0 ? `${name}·${strength}` : name}
    </button>
  )
})
