import { observer } from 'mobx-react-lite'
import { nameOf, type VideoInfoModel } from '../models/user_info_model'
import { coveringSize } from '../ui/media/zoom'
import { LiveAvatar } from '../ui/people/live_avatar'
import { aspectOf, VideoPlayerView } from '../ui/pictures/video_player_view'
import { ScreenMetrics } from '../ui/screen_metrics'
import { TextLabel } from '../ui/text_label'
import styles from './discovery_card.module.css'
import { DiscoveryCardActions } from './discovery_card_actions'
import { DiscoveryCardPhotos } from './discovery_card_photos'
import { type DiscoveryPerson, detailsLine, filmOf, genderLine, photosOf } from './discovery_person'
import { CARD_PICTURE, type DiscoveryTabState, PORTRAIT } from './discovery_tab_state'

interface DiscoveryCardProps {
  person: DiscoveryPerson
  state: DiscoveryTabState
}

/** Somebody's first film, or their photos, and who it is. A tap leads to the profile. */
export const DiscoveryCard = observer(function DiscoveryCard({ person, state }: DiscoveryCardProps) {
  const { user, live_id } = person
  const name = nameOf(user)
  const film = filmOf(user)
  const openProfile = () => state.openProfile(person)
  const details = detailsLine(user)
  return (
    <article className={styles.card} data-surface="dark" aria-label={name}>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: the name does the same */}
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: the name does the same */}
      <div className={styles.media} onClick={openProfile}>
        {film ? (
          <Film film={film} state={state} />
        ) : (
          <DiscoveryCardPhotos photos={photosOf(user)} width={CARD_PICTURE} cards={state.pager} />
        )}
        <div className={styles.shade} />
      </div>
      <div className={styles.information}>
        <div className={styles.author}>
          <LiveAvatar
            user={user}
            size={PORTRAIT}
            isLive={!!live_id}
            onTap={() => (live_id ? state.openLiveRoom(person) : openProfile())}
          />
          <button type="button" className={styles.texts} onClick={openProfile}>
            <span className={styles.name}>{name}</span>
            <TextLabel text={genderLine(user)} maxLines={1} style={{ fontSize: 13 }} />
            {details && <TextLabel text={details} maxLines={1} style={{ fontSize: 12 }} />}
          </button>
        </div>
        <DiscoveryCardActions person={person} />
      </div>
    </article>
  )
})

function Film({ film, state }: { film: VideoInfoModel; state: DiscoveryTabState }) {
  const { windowWidth, windowHeight, topInset, bottomInset } = ScreenMetrics
  // Upright ones fill the card, the others are as wide as it is.
  const aspect = aspectOf(film)
  const card = { width: windowWidth - 20, height: windowHeight - topInset - bottomInset - 57 - 74 }
  const width = aspect < 1 ? coveringSize({ width: aspect, height: 1 }, card).width : card.width
  return (
    <>
      <div className={styles.black} data-ground />
      <div className={styles.film}>
        <VideoPlayerView video={film} width={width} pager={state.pager} shouldPlay={() => state.isInFront} />
      </div>
    </>
  )
}
