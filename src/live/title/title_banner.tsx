import { Icon } from '../../ui/pictures/icon'
import { LayerState, layer } from '../layer'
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

export const titleBannerLayer = layer(LayerState, {
  overlay: ({ state }) => <RoomTitleBanner title={state.room.title || '喜欢加关注，谢谢亲们'} />,
})
