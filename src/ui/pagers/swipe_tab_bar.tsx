import { observer } from 'mobx-react-lite'
import { type KeyboardEvent, type ReactNode, useRef } from 'react'
import { easeOut } from './curves'
import type { PagerController } from './pager_controller'
import styles from './swipe_tab_bar.module.css'

interface SwipeTabBarProps {
  /** The controller of the pages below. */
  controller: PagerController
  itemCount: number
  /** Builds a tab's content for the scale at which it is drawn, from `minScale` to 1 for the current tab. */
  itemBuilder: (index: number, scale: number) => ReactNode
  /** What the line below counts as a tab's width. */
  itemWidth: number
  spacing?: number
  /** Whether a gap follows the last tab too. */
  trailingSpacing?: boolean
  minScale?: number
  /** For a screen reader. */
  label?: string
}

/** How big a tab is drawn while the pages are at a position. */
export function tabScale(index: number, position: number, minScale: number): number {
  return minScale + (1 - minScale) * easeOut(Math.max(0, 1 - Math.abs(index - position)))
}

/** The line under the tabs: longest half-way between two of them, always in the middle below the position. */
export function indicatorPlace(position: number, itemWidth: number, spacing: number) {
  const part = position % 1
  const length = (itemWidth + spacing) * Math.min(part, 1 - part) * 1.5 + 10
  return { length, left: (spacing + itemWidth) * position + (itemWidth - length) / 2 }
}

/** Tabs that follow the pages below, and turn them. */
export const SwipeTabBar = observer(function SwipeTabBar(props: SwipeTabBarProps) {
  const { controller, itemCount, itemBuilder, itemWidth, label } = props
  const { spacing = 18, trailingSpacing = true, minScale = 0.71428571 } = props
  const bar = useRef<HTMLDivElement>(null)
  const { position } = controller
  const current = Math.round(position)
  const line = indicatorPlace(position, itemWidth, spacing)
  const moveByKey = (event: KeyboardEvent) => {
    const step = { ArrowLeft: -1, ArrowRight: 1 }[event.key]
    const tab = step && bar.current?.querySelectorAll<HTMLElement>('[role=tab]')[current + step]
    if (!tab) return
    event.preventDefault()
    tab.focus()
    tab.click()
  }
  return (
    <div ref={bar} className={styles.bar} role="tablist" aria-label={label} onKeyDown={moveByKey}>
      {Array.from({ length: itemCount }, (_, index) => {
        const scale = tabScale(index, position, minScale)
        return (
          <button
            // biome-ignore lint/suspicious/noArrayIndexKey: a tab is its place
            key={index}
            type="button"
            role="tab"
            aria-selected={index === current}
            tabIndex={index === current ? 0 : -1}
            className={styles.tab}
            data-reach
            style={{
              transform: `scale(${scale})`,
              marginRight: trailingSpacing || index < itemCount - 1 ? spacing : 0,
            }}
            onClick={() => {
              // Also the tab that the pages are just leaving.
              if (controller.position !== index) controller.animateTo(index)
            }}
          >
            {itemBuilder(index, scale)}
          </button>
        )
      })}
      <span
        className={styles.line}
        style={{ width: line.length + 3, transform: `translateX(${line.left}px)` }}
      />
    </div>
  )
})
