/*
 * Puts the moving pieces on one page: progress rings, ripples, an SVGA film, a fade run by two
 * buttons, and hearts drawn on a canvas. The fade goes through a controller shared by buttons and
 * view. The hearts bypass React: a tap pushes a particle into an array, and a frame loop paints
 * from that same array.
 */
import { useEffect, useRef, useState } from 'react'
import { type HeartParticle, HeartPathPainter } from '../../src/live/hearts/heart_path_painter'
import { frameLoop } from '../../src/platform/movies/frame_loop'
import { SvgaView } from '../../src/platform/movies/svga_view'
import { Button } from '../../src/ui/controls/button'
import { ProgressRing } from '../../src/ui/controls/progress_ring'
import { FadeController, FadeInView } from '../../src/ui/pictures/fade_in_view'
import { RippleRingsView } from '../../src/ui/pictures/ripple_rings_view'
import { Samples } from './samples'

export function Motion() {
  // The initializer function makes one controller per mount; a new one on each render would part
  // the buttons from the view they steer.
  const [fade] = useState(() => new FadeController())
  return (
    <>
      <Samples title="等待与直播中">
        <ProgressRing />
        <ProgressRing size={20} stroke={2} />
        <RippleRingsView size={75} />
        <div style={{ width: 65, height: 65 }}>
          <SvgaView src="/assets/svga/svga_home_living_button.svga" />
        </div>
      </Samples>
      <Samples title="渐显">
        <Button look="yellow" onTap={() => fade.fadeIn({ duration: 300, delay: 300 })}>
          渐显
        </Button>
        <Button look="yellow" onTap={() => fade.hide()}>
          隐藏
        </Button>
        <FadeInView controller={fade}>你好，星澜</FadeInView>
      </Samples>
      <Samples title="点亮">
        <Hearts />
      </Samples>
    </>
  )
}

/**
 * The order matters: a colour's place, 0 to 3, is the key under which its image is found.
 */
const colours = ['blue', 'green', 'red', 'yellow']

function Hearts() {
  const canvas = useRef<HTMLCanvasElement>(null)
  // Has no setter on purpose of use: the array is changed in place and must stay the same object,
  // because the painter holds on to it. Adding a heart therefore causes no render.
  const [hearts] = useState<HeartParticle[]>([])
  useEffect(() => {
    const context = canvas.current?.getContext('2d')
    if (!context) return
    // Setting `src` starts the loading at once, and the effect does not wait for it.
    const images = colours.map(colour =>
      Object.assign(new Image(), { src: `/assets/images/lvlive_light_up_${colour}.png` }),
    )
    const painter = new HeartPathPainter(hearts, new Map(images.map((image, key) => [key, image])))
    // What `run` returns is handed to React as the effect's cleanup, called when the component
    // goes away.
    return frameLoop.run(() => {
      // Wipes the last frame first, or hearts would leave trails. The numbers must match the
      // canvas's width and height.
      context.clearRect(0, 0, 130, 250)
      painter.paint(context)
    })
  }, [hearts])
  // The length is read before the push, so with an empty array the key is 0, blue; at length 5 it
  // is 1, green. Canvas y grows downwards, so the points from 225 to 0 lead up, starting at a
  // fixed x of 50 and then at random ones below 100.
  const add = () => {
    const x = () => Math.random() * 100
    hearts.push({
      startMs: Date.now(),
      imageKey: hearts.length % 4,
      controlPoints: [
        { x: 50, y: 225 },
        { x: x(), y: 160 },
        { x: x(), y: 80 },
        { x: x(), y: 0 },
      ],
      size: 25,
    })
  }
  return (
    <button type="button" onClick={add} aria-label="点亮">
      <canvas ref={canvas} width={130} height={250} style={{ background: '#222' }} />
    </button>
  )
}
