import {
  type CSSProperties,
  type KeyboardEvent,
  type ReactNode,
  useEffect,
  useLayoutEffect,
  useRef,
} from 'react'
import { windowMetrics } from '../../platform/host/window_metrics'
import { usePageContext } from '../../platform/pages/page_views'
import { dialogRoute, type Route } from '../../platform/pages/route'
import styles from './drop_down_selector.module.css'
import { focusInPlace } from './focus_in_place'

/** The nearest that a menu comes to the screen's top and bottom, unless the selector itself lies nearer. */
const EDGE = 46
const PADDING = 8

interface MenuAnchor {
  left: number
  top: number
  width: number
  height: number
}

/** Where a menu begins whose first item is to lie over its anchor, how high it may be, and how far it is scrolled. */
export function menuLimits(anchor: MenuAnchor, available: number, itemHeights: readonly number[]) {
  const bottom = Math.min(anchor.top + anchor.height, available)
  const preferredHeight = itemHeights.reduce((sum, height) => sum + height, 2 * PADDING)
  const height = Math.min(available - 2 * EDGE, preferredHeight)
  let top = anchor.top - PADDING - ((itemHeights[0] ?? 0) - anchor.height) / 2
  let menuBottom = top + height
  if (top < Math.min(EDGE, anchor.top)) top = Math.min(EDGE, anchor.top)
  if (menuBottom > Math.max(available - EDGE, bottom)) {
    menuBottom = Math.max(available - EDGE, bottom)
    top = menuBottom - height
  }
  const isWhole = preferredHeight <= available - 2 * EDGE
  return { top, height, scroll: isWhole ? 0 : Math.max(0, PADDING - (anchor.top - top)) }
}

interface DropDownItem<Value> {
  value: Value
  /** What the menu shows. */
  view: ReactNode
  /** For a screen reader, where the view has no text. */
  label?: string
}

interface DropDownSelectorProps<Value> {
  items: readonly DropDownItem<Value>[]
  value: Value
  /** Left out, the selector is disabled. */
  onChanged?: (value: Value) => void
  /** The closed selector. */
  children: ReactNode
  /** For a screen reader. */
  label: string
  /** How the menu looks: its ground, border and text. */
  menuStyle?: CSSProperties
}

/** Shows any view; a tap on it opens a menu above the page, of whose items one can be chosen. */
export function DropDownSelector<Value>(props: DropDownSelectorProps<Value>) {
  const { items, onChanged, children, label } = props
  const { navigator } = usePageContext()
  const menu = useRef<Route<{ value: Value }> | null>(null)
  const latest = useRef(onChanged)
  latest.current = onChanged
  useEffect(() => () => menu.current?.close(), [])

  const open = async (face: HTMLElement) => {
    const { left, top, width, height } = face.getBoundingClientRect()
    const up = 38 + windowMetrics.bottomInset / windowMetrics.pixelRatio
    const anchor = { left: left - 22, top: top - up, width: width + 44, height }
    const route = dialogRoute<{ value: Value }>({
      build: () => <DropDownMenu {...props} anchor={anchor} />,
      barrierColor: 'transparent',
    })
    menu.current = route
    const chosen = await navigator.push(route).closed
    menu.current = null
    if (chosen) latest.current?.(chosen.value)
  }
  return (
    <button
      type="button"
      aria-haspopup="listbox"
      aria-label={label}
      disabled={!onChanged || items.length === 0}
      onClick={event => void open(event.currentTarget)}
    >
      {children}
    </button>
  )
}

/** Closes with the chosen value. */
function DropDownMenu<Value>(props: DropDownSelectorProps<Value> & { anchor: MenuAnchor }) {
  const { items, value, label, menuStyle, anchor } = props
  const { route } = usePageContext()
  const menu = useRef<HTMLDivElement>(null)
  useLayoutEffect(() => {
    const list = menu.current
    if (!list) return
    const heights = Array.from(list.children, item => (item as HTMLElement).offsetHeight)
    const limits = menuLimits(anchor, window.innerHeight, heights)
    list.style.top = `${limits.top}px`
    list.style.maxHeight = `${limits.height}px`
    list.scrollTop = limits.scroll
    const left = Math.min(anchor.left, window.innerWidth - list.offsetWidth)
    list.style.left = `${Math.max(0, left)}px`
    const orientation = matchMedia('(orientation: portrait)')
    const close = () => route.close()
    orientation.addEventListener('change', close)
    return () => orientation.removeEventListener('change', close)
  }, [anchor, route])
  useEffect(() => focusInPlace(menu.current?.querySelector<HTMLElement>('[aria-selected=true]')), [])
  const moveByKey = (event: KeyboardEvent) => {
    const step = { ArrowUp: 'previousElementSibling', ArrowDown: 'nextElementSibling' } as const
    const next = document.activeElement?.[step[event.key as keyof typeof step]]
    if (!(next instanceof HTMLElement)) return
    event.preventDefault()
    next.focus()
  }
  return (
    <div
      ref={menu}
      className={styles.menu}
      style={{ ...menuStyle, minWidth: anchor.width }}
      role="listbox"
      aria-label={label}
      tabIndex={-1}
      onKeyDown={moveByKey}
    >
      {items.map((item, place) => (
        <button
          // biome-ignore lint/suspicious/noArrayIndexKey: the items do not change while the menu is open
          key={place}
          type="button"
          role="option"
          aria-selected={item.value === value}
          aria-label={item.label}
          className={styles.item}
          onClick={() => route.close({ value: item.value })}
        >
          {item.view}
        </button>
      ))}
    </div>
  )
}
