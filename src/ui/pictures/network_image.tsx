import { type CSSProperties, type ReactElement, useEffect, useLayoutEffect, useRef, useState } from 'react'
import { onNetworkBack } from '../../platform/host/connectivity'
import { MOST } from '../../platform/limits'
import { logErrorOnce } from '../../platform/log'
import { pictureRole } from '../../platform/movies/picture_role'
import { localImageUrl, scaledImageUrl } from './image_url'
import styles from './network_image.module.css'

interface NetworkImageProps {
  url: string | null | undefined
  /** The size of its box, and how large a picture is asked for; without one, `className` or `style` give the box. */
  width?: number
  height?: number
  /** Fills its place, whatever size is asked for. */
  fills?: boolean
  fit?: 'cover' | 'contain' | 'fill'
  /** The app's picture for an address that is empty or leads nowhere, or a view; null leaves the place empty. */
  fallback?: string | ReactElement | null
  /** Takes the picture as it is, not scaled by the picture service. */
  unscaled?: boolean
  /** For a screen reader; a picture without a name is decoration. */
  label?: string
  className?: string
  style?: CSSProperties
}

/** A picture from outside. Its box has its full size at once, and a picture that comes late fades in. */
export function NetworkImage(props: NetworkImageProps) {
  const { url, width, height, fills, fit = 'cover', fallback = 'default_room', unscaled, label } = props
  const address = unscaled ? (url ?? '') : scaledImageUrl(url, width, height)
  const [broken, setBroken] = useState('')
  const isMissing = !address || broken === address
  useEffect(() => (broken ? onNetworkBack(() => setBroken('')) : undefined), [broken])
  return (
    <span
      className={`${styles.frame} ${props.className ?? ''}`}
      style={fills ? props.style : { width, height, ...props.style }}
      data-fills={fills || undefined}
      data-clear={typeof fallback !== 'string' || undefined}
      {...pictureRole(label)}
    >
      {!isMissing && (
        <FadingPicture key={address} src={address} fit={fit} onBroken={() => setBroken(address)} />
      )}
      {isMissing && typeof fallback !== 'string' && fallback}
      {isMissing && typeof fallback === 'string' && (
        <img
          src={localImageUrl(fallback)}
          alt=""
          style={{ objectFit: 'cover' }}
          // The browser's own sign of a broken picture stays away.
          onError={event => event.currentTarget.setAttribute('hidden', '')}
        />
      )}
    </span>
  )
}

function FadingPicture(props: { src: string; fit: CSSProperties['objectFit']; onBroken: () => void }) {
  const image = useRef<HTMLImageElement>(null)
  // Set on the element itself: a long list need not render again for each picture that comes.
  const show = (how: 'at once' | 'late') => {
    const picture = image.current
    if (!picture) return
    // A browser opens a picture when it is to be seen: however small its file is, it may fill a phone then.
    if (picture.naturalWidth * picture.naturalHeight <= MOST.pixels) picture.dataset.shown ??= how
    else {
      logErrorOnce('lorvan == cannot show a picture: It has too many pixels')
      props.onBroken()
    }
  }
  useLayoutEffect(() => {
    // One that the browser still has must not blink when its row comes back.
    if (image.current?.complete && image.current.naturalWidth > 0) show('at once')
  })
  return (
    <img
      ref={image}
      className={styles.picture}
      src={props.src}
      alt=""
      style={{ objectFit: props.fit }}
      onLoad={() => show('late')}
      onError={props.onBroken}
    />
  )
}
