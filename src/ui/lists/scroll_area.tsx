import {
  type CSSProperties,
  createContext,
  type ReactNode,
  type RefObject,
  useEffect,
  useLayoutEffect,
  useRef,
} from 'react'
import { DragScroll, type PullTarget } from './drag_scroll'
import styles from './scroll_area.module.css'
import type { ScrollController } from './scroll_controller'

/** The element that scrolls the lists inside it. */
export const ScrollerContext = createContext<RefObject<HTMLElement | null> | null>(null)

export interface ScrollAreaProps {
  children: ReactNode
  /** What opens when the list is pulled down from its top. */
  pull?: PullTarget
  /** For whoever watches or moves the place of the list. */
  controller?: ScrollController
  /** Nothing in it can be touched. */
  inert?: boolean
  className?: string
  style?: CSSProperties
}

/** Scrolls its content up and down, by finger, wheel and mouse. It fills its place. */
export function ScrollArea(props: ScrollAreaProps) {
  const { children, pull, inert, className = '', style } = props
  const scroller = useRef<HTMLDivElement>(null)
  useLayoutEffect(() => {
    props.controller?.attach(scroller.current)
    return () => props.controller?.attach(null)
  }, [props.controller])
  const pullTarget = useRef(pull)
  pullTarget.current = pull
  useEffect(() => {
    if (scroller.current) return new DragScroll(scroller.current, () => pullTarget.current ?? null).listen()
  }, [])
  return (
    <div
      ref={scroller}
      className={`${styles.scroller} ${className}`}
      style={style}
      inert={inert}
      data-scroller
    >
      <div className={styles.content}>
        <ScrollerContext value={scroller}>{children}</ScrollerContext>
      </div>
    </div>
  )
}
