import { type CSSProperties, useLayoutEffect, useRef } from 'react'
import { frameLoop } from './frame_loop'
import { hostPort, type TexturePlace } from './host_port'
import styles from './host_texture.module.css'
import { pictureRole } from './picture_role'

/** The view that shows each picture: the newest one. */
const views = new Map<number, HTMLElement>()

function placeOf(view: HTMLElement): TexturePlace {
  const { left, top, width, height } = view.getBoundingClientRect()
  return { left, top, width, height }
}

/** Gives the host a canvas to draw into. A canvas can be given away only once, so each showing has its own. */
function giveCanvas(id: number, view: HTMLElement): () => void {
  const canvas = document.createElement('canvas')
  view.append(canvas)
  hostPort.placeTexture(id, placeOf(view), canvas.transferControlToOffscreen())
  return () => canvas.remove()
}

/** Keeps a native host told where the view lies, as it scrolls and as its page moves. */
function reportPlace(id: number, view: HTMLElement): () => void {
  let known = ''
  return frameLoop.run(() => {
    const place = placeOf(view)
    const text = Object.values(place).map(Math.round).join()
    if (text === known || views.get(id) !== view) return
    known = text
    hostPort.placeTexture(id, place)
  })
}

export interface HostTextureProps {
  /** As the host names the picture: the id of a stream, a camera or a player. */
  id: number
  fit?: CSSProperties['objectFit']
  className?: string
  /** For a screen reader. */
  label?: string
}

/** Shows a picture that the host draws: a stream, the camera, a player. It fills its place. */
export function HostTexture({ id, fit = 'cover', className = '', label }: HostTextureProps) {
  const box = useRef<HTMLDivElement>(null)
  useLayoutEffect(() => {
    const view = box.current
    if (!view) return
    views.set(id, view)
    const release = hostPort.carriesCanvas ? giveCanvas(id, view) : reportPlace(id, view)
    return () => {
      release()
      // The picture may have moved on to another view before this one went.
      if (views.get(id) !== view) return
      views.delete(id)
      hostPort.placeTexture(id, null)
    }
  }, [id])
  return (
    <div
      ref={box}
      className={`${styles.texture} ${className}`}
      style={{ objectFit: fit }}
      {...pictureRole(label)}
    />
  )
}
