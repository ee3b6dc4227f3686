/*
 * Puts sliders, a selector, ripple rings, a canvas of hearts and a fading view side by side so
 * that each can be tried by hand. The controls are controlled: their values live in React state
 * and come back through the change callbacks. The hearts and the fade go another way, through one
 * long-lived object each, which is changed in place without a new render.
 */
import { useEffect, useRef, useState } from 'react'
import { type HeartParticle, HeartPathPainter } from '../../src/live/hearts/heart_path_painter'
import { frameLoop } from '../../src/platform/frame_loop'
import { SvgaView } from '../../src/platform/svga_view'
import { DropDownSelector } from '../../src/ui/controls/drop_down_selector'
import { DotSliderThumbShape, RangeSlider, RingSliderThumbShape, Slider } from '../../src/ui/controls/slider'
import { Avatar } from '../../src/ui/pictures/avatar'
import { FadeController, FadeInView } from '../../src/ui/pictures/fade_in_view'
import { RippleRingsView } from '../../src/ui/pictures/ripple_rings_view'
import { Section } from './section'

/**
 * Both ends of the range mean no limit, and 50 has to agree with the slider's `max`. The values
 * [18, 50] read "18 - 不限".
 */
const ageText = (age: number) => (age === 0 || age === 50 ? '不限' : `${age}`)
const counts = [1314, 520, 188, 166, 10, 1]

export function Sliders() {
  const [ages, setAges] = useState<[number, number]>([18, 32])
  const [strength, setStrength] = useState(50)
  const [step, setStep] = useState(1)
  const [count, setCount] = useState(1)
  // The initializer runs once, so the buttons and the view share one controller across renders.
  const [fade] = useState(() => new FadeController())
  return (
    <>
      <Section title="年龄">
        <div style={{ width: '100%' }}>
          <RangeSlider
            values={ages}
            onChange={setAges}
            max={50}
            thumbShape={DotSliderThumbShape}
            activeColor="#ffd03d"
            inactiveColor="#ededed"
            labels={['最小年龄', '最大年龄']}
            valueText={ageText}
          />
          {ages.map(ageText).join(' - ')}
        </div>
      </Section>
      <Section title="强度与步骤">
        <div style={{ width: '100%' }}>
          <Slider value={strength} onChange={setStrength} max={100} label="强度" />
          <Slider
            value={step}
            onChange={setStep}
            max={3}
            thumbShape={RingSliderThumbShape}
            activeColor="#f71c82"
            inactiveColor="#ffe1e9"
            label="步骤"
          />
          <Slider
            value={30}
            onChange={() => {}}
            max={100}
            thumbShape={DotSliderThumbShape}
            label="停用"
            disabled
          />
        </div>
      </Section>
      <Section title="下拉选择">
        <DropDownSelector
          items={counts.map(value => ({ value, view: value }))}
          value={count}
          onChanged={setCount}
          label="数量"
        >
          <span style={{ display: 'block', width: 65, borderRadius: 15, background: '#333', color: '#fff' }}>
            {count} ▾
          </span>
        </DropDownSelector>
      </Section>
      <Section title="直播中">
        {[75, 65].map(size => (
          <div key={size} style={{ display: 'grid', placeItems: 'center' }}>
            <div style={{ gridArea: '1 / 1' }}>
              <RippleRingsView size={size} />
            </div>
            <div style={{ gridArea: '1 / 1' }}>
              <Avatar url="" size={size - 25} ring="#fff" />
            </div>
          </div>
        ))}
        <div style={{ width: 65, height: 65 }}>
          <SvgaView src="/assets/svga/svga_home_living_button.svga" />
        </div>
        <Hearts />
      </Section>
      <Section title="渐显">
        <button type="button" onClick={() => fade.fadeIn({ duration: 300, delay: 300 })}>
          渐显
        </button>
        <button type="button" onClick={() => fade.hide()}>
          隐藏
        </button>
        <FadeInView controller={fade}>你好，星澜</FadeInView>
      </Section>
    </>
  )
}

/**
 * A colour's place in this list is its image key, so the `% 4` in `add` has to follow the list's
 * length.
 */
const colours = ['blue', 'green', 'red', 'yellow']

function Hearts() {
  const canvas = useRef<HTMLCanvasElement>(null)
  // This array keeps its identity for the component's life. The painter holds the same one, so a
  // heart pushed by `add` is there at the next frame without a render; a replaced array would
  // restart the effect.
  const [hearts] = useState<HeartParticle[]>([])
  useEffect(() => {
    const context = canvas.current?.getContext('2d')
    if (!context) return
    const images = colours.map(colour =>
      Object.assign(new Image(), { src: `/assets/images/lvlive_light_up_${colour}.png` }),
    )
    const painter = new HeartPathPainter(hearts, new Map(images.map((image, key) => [key, image])))
    // What `run` returns becomes the effect's cleanup. The cleared area equals the canvas's width
    // and height, so nothing of the previous frame stays behind.
    return frameLoop.run(() => {
      context.clearRect(0, 0, 130, 250)
      painter.paint(context)
    })
  }, [hearts])
  const add = () => {
    // Each call draws a new number from 0 up to 100, so the three upper points differ and every
    // heart takes its own path from the same start at the bottom.
    const x = () => Math.random() * 100
    // The key goes round the colours by the array's length: with 5 hearts in it the next one gets
    // 5 % 4 = 1, which is green.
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
