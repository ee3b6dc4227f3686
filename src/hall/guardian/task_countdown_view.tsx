import { useEffect, useRef, useState } from 'react'
import { formatSecondsAsClock } from '../../base/utils/format_clock'
import styles from './task_countdown_view.module.css'

interface TaskCountdownViewProps {
  /** From now on; 0 counts nothing. */
  seconds: number
  onEnd: () => void
}

/** The time that is left for a task. It follows the clock, also after the app has rested. */
export function TaskCountdownView({ seconds, onEnd }: TaskCountdownViewProps) {
  const [left, setLeft] = useState(seconds)
  const ended = useRef(onEnd)
  ended.current = onEnd
  useEffect(() => {
    setLeft(seconds)
    if (seconds <= 0) return
    const end = Date.now() + seconds * 1000
    const timer = setInterval(() => {
      const next = Math.max(0, Math.round((end - Date.now()) / 1000))
      setLeft(next)
      if (next > 0) return
      clearInterval(timer)
      ended.current()
    }, 1000)
    return () => clearInterval(timer)
  }, [seconds])
  return (
    <p className={styles.pill} role="timer">
      任务倒计时 {formatSecondsAsClock(left)}
    </p>
  )
}
