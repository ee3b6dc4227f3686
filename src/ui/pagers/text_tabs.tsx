import type { ReactNode } from 'react'

interface TextTabsProps {
  titles: readonly string[]
  /** The place of the one that is shown. */
  current: number
  onSelect: (index: number) => void
  /** For a screen reader. */
  label: string
  /** Of the bar, and of each button where the bar's does not do. */
  className: string | undefined
  tabClass?: string
  /** Lies before the buttons. */
  children?: ReactNode
}

/** A bar of a few words that choose what is shown below. `SwipeTabBar` is for those that move with the pages. */
export function TextTabs(props: TextTabsProps) {
  const { titles, current, onSelect, label, className, tabClass, children } = props
  return (
    <div className={className} role="tablist" aria-label={label}>
      {children}
      {titles.map((title, index) => (
        <button
          // biome-ignore lint/suspicious/noArrayIndexKey: a button is its place
          key={index}
          type="button"
          role="tab"
          aria-selected={index === current}
          className={tabClass}
          data-reach
          onClick={() => onSelect(index)}
        >
          {title}
        </button>
      ))}
    </div>
  )
}
