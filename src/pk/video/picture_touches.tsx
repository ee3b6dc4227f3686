import { observer } from 'mobx-react-lite'
import { AppEventBus } from '../../base/app_event_bus'
import { RoomSwitchEvent } from '../../base/events'
import type { LinkUserModel } from '../../net/pk/link_user_model'
import { usePageContext } from '../../platform/page_views'
import { showConfirmDialog } from '../../ui/dialogs/confirm_dialog'
import type { LinkPkState } from '../link_pk_state'
import styles from './picture_touches.module.css'

/** What is known of a linked broadcaster, for their card. */
const personOf = (user: LinkUserModel | null | undefined) =>
  user && { id: user.id, nick: user.nick, portrait: user.portrait }

/** Takes the taps on the two pictures, which lie below everything that takes any. */
export const PictureTouches = observer(function PictureTouches({ state }: { state: LinkPkState }) {
  const context = usePageContext()
  const { room, message } = state
  const openOther = () => {
    const { away } = message ?? {}
    const liveId = away?.link_info?.live_Id
    if (room.isOwn) room.showPerson(personOf(away))
    else if (liveId) {
      showConfirmDialog(context, '是否切换直播间', {
        onConfirm: () => AppEventBus.fire(new RoomSwitchEvent(liveId, away?.id ?? 0)),
      })
    }
  }
  return (
    <div className={styles.pictures}>
      <button
        type="button"
        aria-label={message?.home?.nick ?? '主播'}
        onClick={() => room.showPerson(personOf(message?.home))}
      />
      <button type="button" aria-label={`${message?.away?.nick ?? '对方'}的直播间`} onClick={openOther} />
    </div>
  )
})
