import styles from './progress_ring.module.css'

/** A turning arc in the text's colour, for work that takes an unknown time. */
export function ProgressRing({ size = 36, stroke = 3 }: { size?: number; stroke?: number }) {
  const radius = (size - stroke) / 2
  const length = 2 * Math.PI * radius
  return (
    <svg className={styles.ring} width={size} height={size} aria-hidden="true">
      <circle
        className={styles.arc}
        cx={size / 2}
        cy={size / 2}
        r={radius}
        strokeWidth={stroke}
        strokeDasharray={`${length * 0.7} ${length}`}
      />
    </svg>
  )
}
