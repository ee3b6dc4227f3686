import { autorun } from 'mobx'
import { observer } from 'mobx-react-lite'
import { type PageContext, PageState } from '../platform/pages/page_state'
import { usePageState } from '../platform/pages/page_views'
import { Pager } from '../ui/pagers/pager'
import { PagerController } from '../ui/pagers/pager_controller'
import { scaledImageUrl } from '../ui/pictures/image_url'
import { NetworkImage } from '../ui/pictures/network_image'
import { PicturesAhead } from '../ui/pictures/pictures_ahead'
import styles from './discovery_card_photos.module.css'

interface DiscoveryCardPhotosProps {
  photos: readonly string[]
  /** For which the pictures are asked. */
  width: number
  /** The pages that the card is one of. */
  cards: PagerController
}

class DiscoveryCardPhotosState extends PageState {
  readonly pager = new PagerController()

  constructor(
    parent: PageState | PageContext,
    readonly props: DiscoveryCardPhotosProps,
  ) {
    super(parent)
  }

  protected override start(): void {
    const { photos, width, cards } = this.props
    const ahead = new PicturesAhead()
    // Cards that fly past ask for nothing more.
    this.own(autorun(() => cards.resting && ahead.hold([scaledImageUrl(photos[this.pager.page + 1], width)])))
  }
}

/** Somebody's photos beside one another, with a bar for each at the top. */
export function DiscoveryCardPhotos(props: DiscoveryCardPhotosProps) {
  const { pager } = usePageState(parent => new DiscoveryCardPhotosState(parent, props))
  const { photos, width } = props
  return (
    <>
      <Pager
        controller={pager}
        count={photos.length}
        label="照片"
        renderPage={index => (
          <NetworkImage url={photos[index]} width={width} fills label={`照片${index + 1}`} />
        )}
      />
      <div className={styles.shade} />
      {photos.length > 1 && <Bars photos={photos} pager={pager} />}
    </>
  )
}

interface BarsProps {
  photos: readonly string[]
  pager: PagerController
}

/** A photo that is there twice has two bars, which light up together. */
const Bars = observer(function Bars({ photos, pager }: BarsProps) {
  // Half-way between two photos it is still the first of them.
  const current = photos[Math.ceil(pager.position - 0.5)]
  return (
    <div className={styles.bars} aria-hidden>
      {photos.map((photo, place) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a bar is its place
        <span key={place} data-current={photo === current || undefined} />
      ))}
    </div>
  )
})
