import styles from './ripple_rings_view.module.css'

const PERIOD = 5
const RINGS = [0, 1, 2, 3, 4, 5]

export interface RippleRingsViewProps {
  /** Width and height. */
  size: number
  color?: string
}

/** Rings that run outwards without end, behind the picture of a user who is live. */
export function RippleRingsView({ size, color = '#ff8870' }: RippleRingsViewProps) {
  return (
    <svg className={styles.rings} width={size} height={size} viewBox="-1 -1 2 2" stroke={color} aria-hidden>
      {RINGS.map(ring => (
        <circle key={ring} r="1" style={{ animationDelay: `${(-ring * PERIOD) / RINGS.length}s` }} />
      ))}
    </svg>
  )
}
