import { useEffect, useRef, useState } from 'react'
import { loadWithNetwork } from '../host/connectivity'
import { watchOnScreen } from './on_screen'
import { pictureRole } from './picture_role'
import { SvgaPlayer } from './svga_player'
import styles from './svga_view.module.css'

interface SvgaViewProps {
  /** A movie that plays in a loop as long as the view is mounted. Leave it out to play with `player`. */
  src?: string
  /** Made and cleared by its owner. */
  player?: SvgaPlayer
  className?: string
  /** For a screen reader; a movie without a name is decoration. */
  label?: string
}

/** Shows an SVGA movie fitted into its place; a missing or broken file shows nothing. */
export function SvgaView({ src, player, className = '', label }: SvgaViewProps) {
  const canvas = useRef<HTMLCanvasElement>(null)
  const [own] = useState(() => new SvgaPlayer())
  const shown = player ?? own
  useEffect(() => {
    const element = canvas.current
    if (!element) return
    const draw = () => shown.attach(element)
    draw()
    // A phone may have taken the picture's memory while the app was in the background.
    element.addEventListener('contextrestored', draw)
    const unwatch = watchOnScreen(element, onScreen => shown.show(onScreen))
    return () => {
      element.removeEventListener('contextrestored', draw)
      unwatch()
      shown.attach(null)
    }
  }, [shown])
  useEffect(() => {
    if (!src) return
    const stop = loadWithNetwork(async () => {
      const loaded = await own.load(src)
      if (loaded) own.loop()
      return loaded
    })
    return () => {
      stop()
      own.clear()
    }
  }, [src, own])
  return <canvas ref={canvas} width={0} className={`${styles.movie} ${className}`} {...pictureRole(label)} />
}
