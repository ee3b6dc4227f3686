import type { AnimationItem } from 'lottie-web'
import { useEffect, useRef, useState } from 'react'
import { assetUrl, fetchFile, logBrokenFile } from '../asset'
import { loadWithNetwork } from '../host/connectivity'
import { watchOnScreen } from './on_screen'
import { pictureRole } from './picture_role'

/** Moves one `LottieView`. What it is told before the file has come holds then. */
class LottieController {
  #item: AnimationItem | null = null
  #playing = true
  #progress = 0
  #onScreen = true

  /** Plays on, in a loop. */
  play(): void {
    this.#playing = true
    this.#apply()
  }

  /** Shows its first frame. */
  stop(): void {
    this.showProgress(0)
  }

  /** Shows a place between 0, the first frame, and 1, the last. */
  showProgress(progress: number): void {
    this.#playing = false
    this.#progress = Math.min(Math.max(progress, 0), 1)
    this.#apply()
  }

  /** For `LottieView`. */
  attach(item: AnimationItem | null): void {
    this.#item = item
    this.#apply()
  }

  /** For `LottieView`: an animation that nobody sees rests. */
  show(onScreen: boolean): void {
    this.#onScreen = onScreen
    this.#apply()
  }

  #apply(): void {
    const item = this.#item
    if (!item) return
    if (!this.#playing) item.goToAndStop(this.#progress * (item.totalFrames - 1), true)
    else if (this.#onScreen) item.play()
    else item.pause()
  }
}

const files = new Map<string, Promise<string>>()

function loadText(src: string): Promise<string> {
  const known = files.get(src)
  if (known) return known
  const text = fetchFile(src).then(response => response.text())
  files.set(src, text)
  text.catch(() => files.delete(src))
  return text
}

async function openAnimation(src: string, container: Element): Promise<() => AnimationItem> {
  const [{ default: lottie }, text] = await Promise.all([
    import('lottie-web/build/player/lottie_light'),
    loadText(src),
  ])
  // The player writes into the data that it is given.
  const animationData = JSON.parse(text)
  const assetsPath = assetUrl(src).replace(/[^/]*$/, '')
  return () => lottie.loadAnimation({ container, animationData, assetsPath, autoplay: false, loop: true })
}

interface LottieViewProps {
  /** "/assets/lottie/….json" or a full address. */
  src: string
  /** Without one, the animation plays in a loop. */
  controller?: LottieController
  className?: string
  /** For a screen reader; an animation without a name is decoration. */
  label?: string
}

/** Shows a Lottie animation fitted into its box; a missing or broken file shows nothing. */
export function LottieView({ src, controller, className, label }: LottieViewProps) {
  const box = useRef<HTMLDivElement>(null)
  const [own] = useState(() => new LottieController())
  const moving = controller ?? own
  useEffect(() => {
    const container = box.current
    if (!container) return
    let gone = false
    let item: AnimationItem | null = null
    const stop = loadWithNetwork(async () => {
      try {
        const open = await openAnimation(src, container)
        if (gone) return true
        item = open()
        moving.attach(item)
        return true
      } catch (error) {
        logBrokenFile(src, error)
        return false
      }
    })
    const unwatch = watchOnScreen(container, onScreen => moving.show(onScreen))
    return () => {
      gone = true
      stop()
      unwatch()
      moving.attach(null)
      item?.destroy()
    }
  }, [src, moving])
  return <div ref={box} className={className} {...pictureRole(label)} />
}
