import { useRef } from 'react'
import styles from './slider.module.css'
import { useSliderGesture } from './slider_gesture'

interface SliderThumbShape {
  radius: number
  className: string | undefined
}

/** A disc in the colour of the slider's active part. */
const PlainSliderThumbShape: SliderThumbShape = { radius: 10, className: styles.plain }
/** A white disc with a red dot. */
export const DotSliderThumbShape: SliderThumbShape = { radius: 10, className: styles.dot }
/** Rings of pink and white around a pink dot. */
export const RingSliderThumbShape: SliderThumbShape = { radius: 13, className: styles.ring }

interface SliderLook {
  min?: number
  max: number
  step?: number
  thumbShape?: SliderThumbShape
  activeColor?: string
  inactiveColor?: string
  disabled?: boolean
  /** What a value is called, for a screen reader and above the thumb that is held. */
  valueText?: (value: number) => string
}

interface SliderProps extends SliderLook {
  value: number
  onChange: (value: number) => void
  /** Called when the finger leaves, and after each step by keyboard. */
  onChangeEnd?: (value: number) => void
  label: string
}

/** A slider with one thumb, as wide as its place and 44 high. */
export function Slider({ value, onChange, onChangeEnd, label, ...look }: SliderProps) {
  return (
    <Thumbs
      {...look}
      values={[value]}
      labels={[label]}
      onChange={([changed = value]) => onChange(changed)}
      onChangeEnd={([changed = value]) => onChangeEnd?.(changed)}
    />
  )
}

interface RangeSliderProps extends SliderLook {
  /** The lower and the higher value. */
  values: readonly [number, number]
  onChange: (values: [number, number]) => void
  onChangeEnd?: (values: [number, number]) => void
  /** Of the lower and of the higher thumb. */
  labels: readonly [string, string]
}

/** A slider with two thumbs that cannot pass each other. */
export function RangeSlider({ onChange, onChangeEnd, ...look }: RangeSliderProps) {
  return (
    <Thumbs
      {...look}
      onChange={values => onChange(values as [number, number])}
      onChangeEnd={values => onChangeEnd?.(values as [number, number])}
    />
  )
}

interface ThumbsProps extends SliderLook {
  values: readonly number[]
  labels: readonly string[]
  onChange: (values: number[]) => void
  onChangeEnd: (values: number[]) => void
}

function Thumbs(props: ThumbsProps) {
  const { values, labels, onChange, onChangeEnd, min = 0, max, step = 1, disabled = false, valueText } = props
  const { thumbShape = PlainSliderThumbShape, activeColor = 'var(--fill)', inactiveColor = '#e5e5e5' } = props
  const latest = useRef<readonly number[]>(values)
  latest.current = values
  const places = values.map(value => (value - min) / (max - min || 1))

  const change = (thumb: number, value: number) => {
    const [low, high] = [latest.current[thumb - 1] ?? min, latest.current[thumb + 1] ?? max]
    const next = latest.current.map((old, place) =>
      place === thumb ? Math.min(Math.max(value, low), high) : old,
    )
    if (next[thumb] === latest.current[thumb]) return
    latest.current = next
    onChange(next)
  }
  const end = () => onChangeEnd([...latest.current])
  const { held, events } = useSliderGesture({
    places,
    radius: thumbShape.radius,
    disabled,
    onMove: (thumb, place) => change(thumb, min + Math.round((place * (max - min)) / step) * step),
    onEnd: end,
  })
  const [from, to] = [places.length > 1 ? (places[0] ?? 0) : 0, places.at(-1) ?? 0]
  const colors = { '--radius': `${thumbShape.radius}px`, '--active': activeColor, '--rest': inactiveColor }
  return (
    <div
      className={styles.slider}
      data-own-drag
      data-disabled={disabled || undefined}
      style={colors as object}
      {...events}
    >
      <div className={styles.track}>
        <div className={styles.groove} />
        <div className={styles.part} style={{ left: `${from * 100}%`, right: `${(1 - to) * 100}%` }} />
        {values.map((value, thumb) => (
          <div
            key={labels[thumb]}
            className={`${styles.thumb} ${thumbShape.className}`}
            style={{ left: `${(places[thumb] ?? 0) * 100}%` }}
          >
            <input
              type="range"
              className={styles.input}
              {...{ min, max, step, value, disabled }}
              aria-label={labels[thumb]}
              aria-valuetext={valueText?.(value)}
              onChange={event => {
                change(thumb, event.target.valueAsNumber)
                end()
              }}
            />
            {held === thumb && valueText && <span className={styles.value}>{valueText(value)}</span>}
          </div>
        ))}
      </div>
    </div>
  )
}
