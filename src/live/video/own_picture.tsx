import { observer } from 'mobx-react-lite'
import type { ReactNode } from 'react'
import type { LiveRoom } from '../live_room'
import styles from './own_picture.module.css'

/** The place of the room's own picture: the whole screen, or its left half beside another broadcaster. */
export const OwnPicture = observer(function OwnPicture(props: { room: LiveRoom; children: ReactNode }) {
  return (
    <div className={styles.place} data-half={props.room.sharesScreen || undefined}>
      {props.children}
    </div>
  )
})
