import { useLayoutEffect, useRef, useState } from 'react'
import { formatSecondsAsClock } from '../../base/utils/format_clock'
import styles from './task_countdown_view.module.css'

interface TaskCountdownViewProps {
  /** An answer that tells how many seconds are left, from now on; 0 or less counts nothing. Each one begins anew. */
  task: { count_down: number }
  onEnd: () => void
}

/** The time that is left for a task. It follows the clock, also after the app has rested. */
export function TaskCountdownView({ task, onEnd }: TaskCountdownViewProps) {
  const [left, setLeft] = useState(0)
  const ended = useRef(onEnd)
  ended.current = onEnd
  useLayoutEffect(() => {
    setLeft(Math.max(0, task.count_down))
    if (task.count_down <= 0) return
    const end = Date.now() + task.count_down * 1000
    const timer = setInterval(() => {
      const next = Math.max(0, Math.round((end - Date.now()) / 1000))
      setLeft(next)
      if (next > 0) return
      clearInterval(timer)
      ended.current()
    }, 1000)
    return () => clearInterval(timer)
  }, [task])
  return (
    <p className={styles.pill} role="timer">
      任务倒计时 {formatSecondsAsClock(left)}
    </p>
  )
}
