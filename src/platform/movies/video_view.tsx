import { type CSSProperties, useEffect, useRef } from 'react'
import { logErrorOnce } from '../log'

interface VideoViewProps {
  src: string
  /** Whether it plays; a video that does not shows its present picture. */
  playing: boolean
  loop?: boolean
  muted?: boolean
  fit?: CSSProperties['objectFit']
  className?: string
  /** For a screen reader. */
  label?: string
  /** Called each time it begins to play. */
  onPlaying?: () => void
  onEnded?: () => void
  onBroken?: () => void
}

/** Plays a video of an address in the page. A missing or broken one shows nothing, and is told. */
export function VideoView(props: VideoViewProps) {
  return <Video key={props.src} {...props} />
}

function Video(props: VideoViewProps) {
  const { src, playing, loop = false, muted = false, fit = 'cover', className, label } = props
  const video = useRef<HTMLVideoElement>(null)
  useEffect(() => {
    const element = video.current
    if (!element) return
    element.muted = muted
    if (playing) return playAloud(element, muted)
    element.pause()
  }, [playing, muted])
  useEffect(() => {
    const element = video.current
    // An element that has left the page keeps its connection until it is told otherwise.
    return () => {
      element?.removeAttribute('src')
      element?.load()
    }
  }, [])
  return (
    // biome-ignore lint/a11y/useMediaCaption: people's own short videos have no captions
    <video
      ref={video}
      src={src}
      loop={loop}
      playsInline
      className={className}
      style={{ objectFit: fit }}
      aria-label={label}
      onPlaying={props.onPlaying}
      onEnded={props.onEnded}
      onError={() => {
        const { error } = video.current ?? {}
        if (!error) return
        // Whose film somebody watches is theirs alone, and its address may open it.
        logErrorOnce(`lorvan == cannot show a film: ${error.message}`)
        props.onBroken?.()
      }}
    />
  )
}

/** A browser lets nothing sound before the first touch: until then the video plays without. */
function playAloud(video: HTMLVideoElement, muted: boolean): () => void {
  const ends = new AbortController()
  video.play().catch(error => {
    if (error.name !== 'NotAllowedError' || ends.signal.aborted) return
    video.muted = true
    video.play().catch(() => {})
    const unmute = () => {
      video.muted = muted
    }
    window.addEventListener('pointerup', unmute, { once: true, signal: ends.signal })
  })
  return () => ends.abort()
}
