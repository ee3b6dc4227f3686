import { useLayoutEffect, useRef } from 'react'
import { pictureRole } from '../movies/picture_role'
import { shared } from '../shared'
import { boxOf } from './boxes'
import { hostPort } from './host_port'
import styles from './host_texture.module.css'
import { HostWindows, type PictureShape } from './host_windows'

/** The view that shows each picture: the newest one. */
const views = new Map<number, HTMLElement>()

/** Gives the host a canvas to draw into. A canvas can be given away only once, so each showing has its own. */
function giveCanvas(id: number, view: HTMLElement, { fit }: PictureShape): () => void {
  const canvas = document.createElement('canvas')
  view.append(canvas)
  const box = boxOf(view)
  hostPort.placeTexture(id, { ...box, fit, clip: box }, canvas.transferControlToOffscreen())
  return () => canvas.remove()
}

interface HostTextureProps extends Partial<PictureShape> {
  /** As the host names the picture: the id of a stream, a camera or a player. */
  id: number
  className?: string
  /** For a screen reader. */
  label?: string
}

/**
 * Shows a picture that the host draws: a stream, the camera, a player. It fills its place. What contains it has no
 * ground of its own: see `HostWindows`.
 */
export function HostTexture({ id, fit = 'cover', aspect, className = '', label }: HostTextureProps) {
  const box = useRef<HTMLDivElement>(null)
  const shape = useRef<PictureShape>({ fit, aspect })
  shape.current = { fit, aspect }
  useLayoutEffect(() => {
    const view = box.current
    if (!view) return
    views.set(id, view)
    const release = hostPort.carriesCanvas
      ? giveCanvas(id, view, shape.current)
      : shared(HostWindows).open(id, view, () => shape.current)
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
