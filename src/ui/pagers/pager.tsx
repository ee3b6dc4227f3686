import { autorun, reaction } from 'mobx'
import { observer } from 'mobx-react-lite'
import { type KeyboardEvent, type ReactNode, useEffect, useLayoutEffect, useRef, useState } from 'react'
import { focusInPlace } from '../controls/focus_in_place'
import type { PagerAxis } from './inner_scroll'
import styles from './pager.module.css'
import type { PagerController } from './pager_controller'
import { usePagerGesture, useTouchHold } from './pager_gesture'
import { usePagerWheel } from './pager_wheel'

interface PagerProps {
  controller: PagerController
  count: number
  /** `current`: the page is at rest, or the others move away from it. */
  renderPage: (index: number, current: boolean) => ReactNode
  /** What a page is known by when pages are put in or taken out; its index otherwise. */
  pageKey?: (index: number) => string | number
  /** Pages lie beside one another, or below with "y". */
  axis?: PagerAxis
  /** Keeps pages that have been seen, or makes and keeps all. Otherwise only those on screen are mounted. */
  keepPages?: boolean | 'all'
  /** False where only the controller turns the pages. */
  swipe?: boolean
  /** The arrow keys turn its pages as soon as it is shown. */
  takesKeys?: boolean
  /** Called when another page has come to rest. */
  onPageChanged?: (index: number) => void
  /** For a screen reader. */
  label?: string
  className?: string
}

const KEYS: Record<string, [PagerAxis, number] | undefined> = {
  ArrowLeft: ['x', -1],
  ArrowRight: ['x', 1],
  ArrowUp: ['y', -1],
  ArrowDown: ['y', 1],
}

/** Pages that follow the finger, a mouse, a wheel and the arrow keys, one screen each. It fills its box. */
export const Pager = observer(function Pager(props: PagerProps) {
  const { controller, count, axis = 'x', swipe = true, takesKeys, label, className = '' } = props
  const pager = useRef<HTMLElement>(null)
  const track = useRef<HTMLDivElement>(null)
  const gesture = usePagerGesture(controller, axis, swipe)
  useTouchHold(pager, swipe)
  usePagerWheel(pager, controller, axis, swipe)
  useLayoutEffect(() => controller.setCount(count), [controller, count])
  useLayoutEffect(() => {
    if (takesKeys) focusInPlace(pager.current)
  }, [takesKeys])
  useLayoutEffect(
    () =>
      autorun(() => {
        const way = axis === 'x' ? 'translateX' : 'translateY'
        if (track.current) track.current.style.transform = `${way}(${-controller.position * 100}%)`
      }),
    [controller, axis],
  )
  const changed = useRef(props.onPageChanged)
  changed.current = props.onPageChanged
  useEffect(
    () =>
      reaction(
        () => controller.page,
        page => changed.current?.(page),
      ),
    [controller],
  )
  const turnByKey = (event: KeyboardEvent) => {
    const key = KEYS[event.key]
    if (key?.[0] !== axis || (event.target as Element).closest('input, textarea, [role="tablist"]')) return
    event.preventDefault()
    event.stopPropagation()
    // What has the focus may go with its page, and the next key with it.
    focusInPlace(pager.current)
    controller.animateTo(controller.page + key[1])
  }
  return (
    <section
      ref={pager}
      className={`${styles.pager} ${className}`}
      data-axis={axis}
      data-fixed={!swipe || undefined}
      aria-label={label}
      tabIndex={swipe && count > 1 ? 0 : undefined}
      onKeyDown={swipe ? turnByKey : undefined}
      {...gesture}
    >
      <div ref={track} className={styles.track}>
        <Pages {...props} axis={axis} />
      </div>
    </section>
  )
})

const Pages = observer(function Pages(props: PagerProps) {
  const { controller, count, renderPage, pageKey, axis, keepPages } = props
  const [seen] = useState(() => new Set<string | number>())
  const [first, last] = controller.touched
  const keyOf = (index: number) => pageKey?.(index) ?? index
  const isShown = (index: number) => index >= first && index <= last
  const shown = Array.from({ length: Math.min(last, count - 1) - first + 1 }, (_, place) => first + place)
  for (const index of shown) if (keepPages) seen.add(keyOf(index))
  const all = Array.from({ length: keepPages ? count : 0 }, (_, index) => index)
  const kept = keepPages === 'all' ? all : all.filter(index => seen.has(keyOf(index)))
  const pages = keepPages ? kept : shown
  return pages.map(index => (
    <div
      key={keyOf(index)}
      className={styles.page}
      style={axis === 'x' ? { left: `${index * 100}%` } : { top: `${index * 100}%` }}
      data-away={!isShown(index) || undefined}
      inert={index !== controller.page}
    >
      {renderPage(index, index === controller.page)}
    </div>
  ))
})
