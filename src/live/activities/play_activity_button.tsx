import { observer } from 'mobx-react-lite'
import { IconButton } from '../../ui/controls/icon_button'
import type { LiveRoom } from '../live_room'
import { ActivitiesState } from './activities_layer'
import styles from './play_activity_button.module.css'

/** The way to the room's games and events, with a dot while one of them is new to the user. */
export const PlayActivityButton = observer(function PlayActivityButton({ room }: { room: LiveRoom }) {
  const state = room.layer(ActivitiesState)
  const hasNew = state?.plays.some(play => state.isNew(play))
  return (
    <span className={styles.place} data-new={hasNew || undefined}>
      <IconButton
        icon="room_second_drawer"
        size={38}
        className={styles.button}
        label="更多活动"
        onTap={() => void state?.openPlaySheet()}
      />
    </span>
  )
})
