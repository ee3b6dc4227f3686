import { autorun } from 'mobx'
import { useEffect, useRef } from 'react'
import { frameLoop } from '../../platform/movies/frame_loop'
import { localImageUrl } from '../../ui/pictures/image_url'
import { layer } from '../layer'
import { HeartPathPainter } from './heart_path_painter'
import styles from './light_up_layer.module.css'
import { HEARTS_HEIGHT, heartPictures, LightUpLayerState } from './light_up_layer_state'

/** Hearts begin below their area and swing out of it. */
const LEFT = 40
const BELOW = 25

/** Hearts that rise at the right; a tap on the free area of the room sends one. */
export const lightUpLayer = layer(LightUpLayerState, {
  overlay: function LightUpLayer({ state }) {
    const canvas = useRef<HTMLCanvasElement>(null)
    useEffect(() => (canvas.current ? playHearts(canvas.current, state) : undefined), [state])
    const size = { width: state.width + LEFT, height: HEARTS_HEIGHT + BELOW }
    return (
      <>
        <canvas ref={canvas} className={styles.hearts} style={size} aria-hidden />
        {!state.room.isOwn && (
          <button
            type="button"
            className={styles.area}
            data-any-press
            data-acts
            aria-label="点赞"
            onClick={() => state.sendLike()}
          />
        )}
      </>
    )
  },
})

/** Draws on the shared loop while there are hearts. */
function playHearts(canvas: HTMLCanvasElement, state: LightUpLayerState): () => void {
  const drawing = canvas.getContext('2d')
  if (!drawing) return () => {}
  const scale = Math.min(devicePixelRatio, 3)
  canvas.width = canvas.clientWidth * scale
  canvas.height = canvas.clientHeight * scale
  const images = new Map<number, ImageBitmap>()
  heartPictures.forEach((name, colour) => {
    const image = new Image()
    image.onload = async () => images.set(colour, await createImageBitmap(image))
    image.src = localImageUrl(name)
  })
  const painter = new HeartPathPainter(state.hearts, images)
  let leaveLoop = () => {}
  const stopWatching = autorun(() => {
    leaveLoop()
    if (!state.playing) return
    leaveLoop = frameLoop.run(() => {
      // A phone that takes the picture's memory in the background forgets this, too.
      drawing.setTransform(scale, 0, 0, scale, LEFT * scale, 0)
      drawing.clearRect(-LEFT, 0, canvas.width, canvas.height)
      painter.paint(drawing)
      if (state.hearts.length === 0) state.playing = false
    })
  })
  return () => {
    stopWatching()
    leaveLoop()
    for (const image of images.values()) image.close()
  }
}
