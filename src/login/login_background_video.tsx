import { useEffect, useState } from 'react'
import { assetUrl } from '../platform/asset'
import { windowMetrics } from '../platform/host/window_metrics'
import styles from './login_background_video.module.css'

const STILL = assetUrl('/assets/video/login_bg.jpg')

// On its way while the page is still being made. A preload would complain where the page is only made ready.
new Image().src = STILL

/** The moving ground, above its still first frame. It stays as it is when a keyboard makes the window smaller. */
export function LoginBackgroundVideo() {
  const [loaded, setLoaded] = useState(false)
  const [loads, setLoads] = useState(false)
  const [plays, setPlays] = useState(false)
  useEffect(() => {
    if (matchMedia('(prefers-reduced-motion: reduce)').matches) return
    // The page itself comes first.
    const timer = setTimeout(() => setLoads(true), 300)
    return () => clearTimeout(timer)
  }, [])
  return (
    <div
      className={styles.ground}
      data-loaded={loaded || undefined}
      style={{ minHeight: windowMetrics.height }}
      aria-hidden="true"
    >
      <img className={styles.picture} src={STILL} alt="" onLoad={() => setLoaded(true)} />
      {loads && (
        <video
          className={styles.picture}
          data-plays={plays || undefined}
          src={assetUrl('/assets/video/login_bg.mp4')}
          autoPlay
          loop
          muted
          playsInline
          disablePictureInPicture
          onPlaying={() => setPlays(true)}
        />
      )}
    </div>
  )
}
