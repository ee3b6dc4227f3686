import { reaction } from 'mobx'
import { observer } from 'mobx-react-lite'
import { useEffect, useRef } from 'react'
import { watchOnScreen } from '../../platform/movies/on_screen'
import { type PageContext, PageState } from '../../platform/pages/page_state'
import { usePageState } from '../../platform/pages/page_views'
import { scaledImageUrl } from '../pictures/image_url'
import { NetworkImage } from '../pictures/network_image'
import styles from './banner_carousel.module.css'
import { Pager } from './pager'
import { PagerController } from './pager_controller'

interface CarouselBanner {
  image: string | null
  /** Handed to `onTap`, "" without one. */
  link?: string
}

interface BannerCarouselProps {
  banners: readonly CarouselBanner[]
  onTap: (link: string, place: number) => void
  /** Called with each picture that comes into view. */
  onShow?: (place: number) => void
  /** In the hall it keeps a margin; on the user's own page and over a live room it fills its place. */
  position: 'hall' | 'mePage' | 'room'
}

const TURN_AFTER = 3000
/** For this height the pictures are asked for. */
const HEIGHT = 100
/** Several pictures come round this often before the last page: an hour and more. */
const ROUNDS = 1000

export class BannerCarouselState extends PageState {
  readonly pager: PagerController
  readonly pages: number
  #isOnScreen = true
  #stopTimer = () => {}

  constructor(
    parent: PageState | PageContext,
    readonly count: number,
  ) {
    super(parent)
    this.pages = count > 1 ? count * ROUNDS : count
    // From the middle, so that a finger can turn back, too.
    this.pager = new PagerController({ initialPage: count > 1 ? this.pages / 2 : 0 })
  }

  protected override start(): void {
    if (this.count < 2) return
    this.own(reaction(() => this.pager.position, this.#waitForTurn))
    this.#waitForTurn()
  }

  show(isOnScreen: boolean): void {
    this.#isOnScreen = isOnScreen
    if (this.count > 1) this.#waitForTurn()
  }

  /** Begins anew with each movement: a picture that a finger has brought stays as long as the others. */
  readonly #waitForTurn = (): void => {
    this.#stopTimer()
    if (!this.#isOnScreen) return
    this.#stopTimer = this.after(TURN_AFTER, () => {
      const next = this.pager.page + 1
      if (next < this.pages) this.pager.animateTo(next)
      else this.pager.jumpTo(this.pages / 2)
    })
  }
}

/** Pictures that turn by themselves and lead somewhere. Give it a new key when the pictures change. */
export function BannerCarousel({ banners, onTap, onShow, position }: BannerCarouselProps) {
  const state = usePageState(parent => new BannerCarouselState(parent, banners.length))
  const frame = useRef<HTMLDivElement>(null)
  useEffect(() => {
    if (frame.current) return watchOnScreen(frame.current, onScreen => state.show(onScreen))
  }, [state])
  useEffect(() => {
    // A page is mounted only from its turn on, and would come in empty.
    for (const { image } of banners) if (image) new Image().src = scaledImageUrl(image, undefined, HEIGHT)
  }, [banners])
  useEffect(() => {
    const place = () => state.pager.page % banners.length
    return onShow && reaction(place, onShow, { fireImmediately: true })
  }, [state, banners, onShow])
  return (
    <div ref={frame} className={styles.carousel} data-position={position}>
      <Pager
        className={styles.pictures}
        controller={state.pager}
        count={state.pages}
        label="活动"
        renderPage={page => {
          const { image, link = '' } = banners[page % banners.length] as CarouselBanner
          return (
            <button
              type="button"
              className={styles.banner}
              aria-label={`活动 ${(page % banners.length) + 1}`}
              onClick={() => onTap(link, page % banners.length)}
            >
              <NetworkImage
                url={image}
                height={HEIGHT}
                fills
                // A small picture over a live may be clear.
                fallback={position === 'room' ? null : undefined}
              />
            </button>
          )
        }}
      />
      {banners.length > 1 && <Dots state={state} />}
    </div>
  )
}

const Dots = observer(function Dots({ state }: { state: BannerCarouselState }) {
  const current = Math.round(state.pager.position) % state.count
  return (
    <div className={styles.dots} aria-hidden>
      {Array.from({ length: state.count }, (_, place) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a dot is its place
        <span key={place} data-current={place === current || undefined} />
      ))}
    </div>
  )
})
