import { nameOf } from '../../models/user_info_model'
import type { LinkPkState } from '../link_pk_state'
import styles from './picture_touches.module.css'

/** Takes the taps on the two pictures, which lie below everything that takes any. */
export function PictureTouches({ state }: { state: LinkPkState }) {
  const { home, away } = state.message ?? {}
  return (
    <div className={styles.pictures}>
      <button type="button" aria-label={nameOf(home) || '主播'} onClick={() => state.tapPicture('home')} />
      <button
        type="button"
        aria-label={`${nameOf(away) || '对方'}的直播间`}
        onClick={() => state.tapPicture('away')}
      />
    </div>
  )
}
