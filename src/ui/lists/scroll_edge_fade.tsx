import { type ReactNode, useLayoutEffect, useState } from 'react'
import type { ScrollController } from './scroll_controller'
import styles from './scroll_edge_fade.module.css'

interface ScrollEdgeFadeProps {
  /** The list that it is around. */
  children: ReactNode
  /** The list's controller. */
  controller: ScrollController
  axis?: 'x' | 'y'
  /** For a list that begins at its bottom or its right and is laid out so, as by "column-reverse". */
  reverse?: boolean
  className?: string
}

/** Lets a list fade out towards an edge as long as there is more of it behind that edge. */
export function ScrollEdgeFade(props: ScrollEdgeFadeProps) {
  const { children, controller, axis = 'y', reverse = false, className = '' } = props
  const [atStart, setAtStart] = useState(true)
  const [atEnd, setAtEnd] = useState(true)
  useLayoutEffect(() => {
    const list = controller.element
    if (!list) return
    const test = () => {
      const [place, size, all] =
        axis === 'y'
          ? [list.scrollTop, list.clientHeight, list.scrollHeight]
          : [list.scrollLeft, list.clientWidth, list.scrollWidth]
      // A reversed list counts its places below zero.
      setAtStart(Math.abs(place) < 1)
      setAtEnd(Math.abs(place) + size >= all - 1)
    }
    test()
    const unlisten = controller.listen(test)
    const sizes = new ResizeObserver(test)
    for (const part of [list, ...list.children]) sizes.observe(part)
    return () => {
      unlisten()
      sizes.disconnect()
    }
  }, [controller, axis])
  const way = { y: ['to bottom', 'to top'], x: ['to right', 'to left'] }[axis][reverse ? 1 : 0]
  return (
    <div
      className={`${styles.fade} ${className}`}
      data-before={!atStart || undefined}
      data-after={!atEnd || undefined}
      style={{ '--way': way } as object}
    >
      {children}
    </div>
  )
}
