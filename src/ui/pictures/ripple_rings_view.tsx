import styles from './ripple_rings_view.module.css'

const PERIOD = 5
const RINGS = [0, 1, 2, 3, 4, 5]

interface RippleRingsViewProps {
  /** Width and height. */
  size: number
  color?: string
}

/** Rings that run outwards without end, behind the picture of a user who is live. */
export function RippleRingsView({ size, color = '#ff8870' }: RippleRingsViewProps) {
  return (
    <div className={styles.rings} style={{ width: size, height: size, color }} aria-hidden>
      {RINGS.map(ring => (
        <span key={ring} style={{ animationDelay: `${(-ring * PERIOD) / RINGS.length}s` }} />
      ))}
    </div>
  )
}
