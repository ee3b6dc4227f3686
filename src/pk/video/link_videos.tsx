import { observer } from 'mobx-react-lite'
import { AppEventBus } from '../../base/app_event_bus'
import { RoomSwitchEvent } from '../../base/events'
import { StreamPlayer } from '../../live/video/stream_player'
import type { LinkUserModel } from '../../net/pk/link_user_model'
import { LottieView } from '../../platform/lottie_view'
import { usePageContext } from '../../platform/page_views'
import { showConfirmDialog } from '../../ui/dialogs/confirm_dialog'
import type { LinkPkState } from '../link_pk_state'
import styles from './link_videos.module.css'

/** What is known of a linked broadcaster, for their card. */
const personOf = (user: LinkUserModel | null | undefined) =>
  user && { id: user.id, nick: user.nick, portrait: user.portrait }

/** Behind the two pictures. */
export const LinkBackdrop = observer(function LinkBackdrop(_: { state: LinkPkState }) {
  return (
    <div
      className={styles.backdrop}
      data-ground
      style={{ backgroundImage: 'url(assets/images/lvlive_room_pk_bg.jpeg)' }}
    />
  )
})

/** The other broadcaster's picture, beside the room's own one. */
export const LinkVideos = observer(function LinkVideos({ state }: { state: LinkPkState }) {
  const context = usePageContext()
  const { room, message, peer, peerShown } = state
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
    <>
      <button
        type="button"
        className={styles.own}
        aria-label={message?.home?.nick ?? '主播'}
        onClick={() => room.showPerson(personOf(message?.home))}
      />
      <div className={styles.other}>
        <StreamPlayer state={peer} />
        {!peerShown && (
          <div className={styles.loading}>
            <LottieView src="/assets/lottie/video_loading/data.json" />
          </div>
        )}
        <button
          type="button"
          className={styles.touch}
          aria-label={`${message?.away?.nick ?? '对方'}的直播间`}
          onClick={openOther}
        />
      </div>
    </>
  )
})
