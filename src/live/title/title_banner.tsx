import { Icon } from '../../ui/pictures/icon'
import { RoomLayerState, roomLayer } from '../room_layer'
import styles from './title_banner.module.css'

/** Says what the live is about to those who come in, and goes by itself. */
export function RoomTitleBanner({ title }: { title: string }) {
  return (
    <p className={styles.banner}>
      <Icon name="room_name_icon" size={14} />
      <span className={styles.text}>直播标题： {title}</span>
    </p>
  )
}

export const titleBannerLayer = roomLayer({
  State: RoomLayerState,
  View: ({ state }) => <RoomTitleBanner title={state.room.roomInfo.name || '喜欢加关注，谢谢亲们'} />,
})
