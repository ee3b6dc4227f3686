import { reaction } from 'mobx'
import { observer } from 'mobx-react-lite'
import { PageState } from '../../platform/pages/page_state'
import { usePageState } from '../../platform/pages/page_views'
import { usersOwn } from '../../platform/shared'
import { TextTabs } from '../../ui/pagers/text_tabs'
import type { RoomVideoSenderState } from '../sender/room_video_sender_state'
import { BeautyController } from './beauty_controller'
import { BeautyPanel } from './beauty_panel'
import styles from './beauty_sheet.module.css'
import { FilterPanel } from './filter_panel'

/** A finger on a slider changes a level many times a second. */
const SAVE_PAUSE = 500

class BeautySheetState extends PageState {
  readonly beauty = usersOwn(BeautyController)

  protected override start(): void {
    const save = () => void this.beauty.save()
    // The system may end the app before the sheet is closed.
    this.own(reaction(() => this.beauty.settings, save, { delay: SAVE_PAUSE }))
    this.own(save)
  }
}

/** How the camera's picture is to look, below the picture itself. */
export const BeautySheet = observer(function BeautySheet({ sender }: { sender: RoomVideoSenderState }) {
  const { beauty } = usePageState(parent => new BeautySheetState(parent))
  const tabs = [...(beauty.supportFilter ? ['滤镜'] : []), '美颜']
  const current = Math.min(beauty.selectIndex, tabs.length - 1)
  return (
    <section className={styles.sheet} data-surface="dark">
      <TextTabs
        titles={tabs}
        current={current}
        onSelect={index => {
          beauty.selectIndex = index
        }}
        label="美颜设置"
        className={styles.tabs}
      />
      {tabs[current] === '滤镜' ? (
        <FilterPanel beauty={beauty} sender={sender} />
      ) : (
        <BeautyPanel beauty={beauty} sender={sender} />
      )}
    </section>
  )
})
