import { type ReactNode, useLayoutEffect, useRef } from 'react'
import styles from './marquee.module.css'

const DURATION = 1500

interface MarqueeProps {
  /** Milliseconds until it moves. */
  delay: number
  /** Of the movement, as CSS writes it. */
  easing?: string
  children: ReactNode
  className?: string
}

/** One line. When it is longer than its place it moves on to its end, once, and rests there. */
export function Marquee({ delay, easing = 'linear', children, className = '' }: MarqueeProps) {
  const line = useRef<HTMLDivElement>(null)
  useLayoutEffect(() => {
    const element = line.current
    const beyond = element ? element.scrollWidth - element.clientWidth : 0
    if (!element || beyond <= 0) return
    const path = [{ transform: 'none' }, { transform: `translateX(${-beyond}px)` }]
    const move = element.animate(path, { delay, duration: DURATION, easing, fill: 'forwards' })
    return () => move.cancel()
  }, [delay, easing])
  return (
    <div className={`${styles.place} ${className}`}>
      <div ref={line} className={styles.line}>
        {children}
      </div>
    </div>
  )
}
