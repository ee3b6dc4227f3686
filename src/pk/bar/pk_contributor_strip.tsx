/*
 * Introduces the two broadcasters of a PK and then gives way to the leading givers of each side,
 * with an icon between them for a while. StripState holds just two flags, flipped by timers that
 * begin when it starts; the people come from LinkPkState at each render. The sequence runs once
 * per StripState, so a new PK needs a new strip, which PkPanel ensures by using the PK's id as
 * key.
 */
import { observable } from 'mobx'
import { observer } from 'mobx-react-lite'
import { nameOf } from '../../models/user_info_model'
import type { PKRankEntry } from '../../net/pk/link_pk_messages'
import type { LinkUserModel } from '../../net/pk/link_user_model'
import { PageState } from '../../platform/pages/page_state'
import { usePageState } from '../../platform/pages/page_views'
import { Avatar } from '../../ui/pictures/avatar'
import { Icon } from '../../ui/pictures/icon'
import { localImageUrl } from '../../ui/pictures/image_url'
import type { LinkPkState, PkSide } from '../link_pk_state'
import styles from './pk_contributor_strip.module.css'

/** After the two have slid in, they can be read for a moment. */
const INTRO = 4000
/**
 * Counted from the end of the intro: the icon goes at 4000 + 3000 = 7000 after the start.
 */
const ICON = 3000
/**
 * Drawn whether or not somebody holds them. The number is the key, the text shown and, less one,
 * the index among the givers.
 */
const PLACES = [1, 2, 3]

class StripState extends PageState {
  /**
   * Turns true once and stays so, which makes the observer draw the givers in place of the
   * broadcasters.
   */
  @observable accessor introFinished = false
  @observable accessor iconShown = true

  protected override start(): void {
    this.after(INTRO, () => {
      this.introFinished = true
    })
    // Both timers are set at the start, so this one has to include the intro. Only the icon
    // disappears; the span around it stays between the two sides.
    this.after(INTRO + ICON, () => {
      this.iconShown = false
    })
  }
}

/** Who competes, and then who has given most for them. */
export const PkContributorStrip = observer(function PkContributorStrip({ state }: { state: LinkPkState }) {
  const strip = usePageState(parent => new StripState(parent))
  // Before there is a message both are undefined, and the broadcasters are drawn without a
  // portrait.
  const { home, away } = state.message ?? {}
  if (!strip.introFinished) {
    return (
      <div className={styles.strip}>
        <Broadcaster side="home" person={home} />
        <Broadcaster side="away" person={away} />
      </div>
    )
  }
  // Called as a function during render instead of being used as a component, so state.giversFor is
  // read inside the observer. Givers itself is no observer and would not follow changes it read on
  // its own.
  const giversFor = (side: PkSide) => (
    <Givers side={side} givers={state.giversFor(side)} onTap={() => void state.openGivers(side)} />
  )
  return (
    <div className={styles.strip}>
      {giversFor('home')}
      <span className={styles.middle}>{strip.iconShown && <Icon name="pk_icon_big" size={[45, 36]} />}</span>
      {giversFor('away')}
    </div>
  )
})

function Broadcaster({ side, person }: { side: PkSide; person: LinkUserModel | null | undefined }) {
  const isHome = side === 'home'
  return (
    <div
      className={styles.broadcaster}
      data-side={side}
      style={{ backgroundImage: `url(${localImageUrl(isHome ? 'pk_blue_info_bg' : 'pk_red_info_bg')})` }}
    >
      <Avatar url={person?.portrait} size={36} ring={isHome ? '#27e7ff' : '#c65719'} ringWidth={1} />
      <span className={styles.names}>
        <span className={styles.nick}>{nameOf(person)}</span>
        {isHome ? '我方' : '对方'}
      </span>
      <Icon className={styles.letter} name={isHome ? 'pk_v' : 'pk_s'} size={[38, 45]} />
    </div>
  )
}

function Givers({
  side,
  givers,
  onTap,
}: {
  side: PkSide
  /**
   * Expected with the first place at index 0. There may be fewer than three, and any beyond that
   * are left out.
   */
  givers: readonly PKRankEntry[]
  onTap: () => void
}) {
  // The whole side is one button, so a tap on an empty place opens the list too.
  return (
    <button
      type="button"
      className={styles.givers}
      data-side={side}
      aria-label={`${side === 'home' ? '我方' : '对方'}贡献榜`}
      onClick={onTap}
    >
      {PLACES.map(place => {
        // With two givers, place 3 reads index 2 and finds nothing; the empty object then leaves
        // user undefined and first_blood 0, so only the number is shown. A giver without a
        // portrait also gets the bare number, but can still bear the first-blood icon.
        const { user, first_blood = 0 } = givers[place - 1] ?? {}
        return (
          <span key={place} className={styles.slot}>
            {user?.portrait ? (
              <>
                <Avatar url={user.portrait} size={36} ring="var(--accent-of-side)" />
                <span className={styles.place}>{place}</span>
              </>
            ) : (
              <span className={styles.nobody}>{place}</span>
            )}
            {first_blood > 0 && (
              <Icon className={styles.first} name="fist_blood_user" size={[32, 12]} fit="fill" />
            )}
          </span>
        )
      })}
    </button>
  )
}
