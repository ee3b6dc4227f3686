/*
 * Draws the tab bar and turns clicks and keys into `touch` calls on its state, which decides
 * whether the tab changes and reports that through `onTap`. Icons, labels and the number of tabs
 * come from `items`; the movies come from the state's players, matched by index.
 */
import { observer } from 'mobx-react-lite'
import type { KeyboardEvent, ReactNode } from 'react'
import { hostPort } from '../../platform/host/host_port'
import { SvgaView } from '../../platform/movies/svga_view'
import { usePageState } from '../../platform/pages/page_views'
import styles from './home_tab_bar.module.css'
import { HomeTabBarState } from './home_tab_bar_state'

export interface HomeTabItem {
  icon: ReactNode
  label: string
}

interface HomeTabBarProps {
  items: HomeTabItem[]
  initialIndex: number
  /** Called when another tab becomes the selected one. */
  onTap?: (index: number) => void
}

/** The tabs at the foot of the home page. The selected one shows a movie that plays at each touch. */
export const HomeTabBar = observer(function HomeTabBar({ items, initialIndex, onTap }: HomeTabBarProps) {
  const state = usePageState(parent => new HomeTabBarState(parent, initialIndex, items.length, onTap))
  return (
    <div className={styles.bar} data-platform={hostPort.facts.platform}>
      <div className={styles.items} role="tablist" onKeyDown={event => moveByKey(event, state)}>
        {items.map(({ icon, label }, index) => {
          // Only the selected tab can be reached with the Tab key; the others are reached with the
          // arrows. The movie is marked as animated only once all of them are loaded.
          const selected = index === state.selectedIndex
          return (
            <button
              key={label}
              type="button"
              role="tab"
              className={styles.item}
              aria-selected={selected}
              tabIndex={selected ? 0 : -1}
              data-animated={(selected && state.loaded) || undefined}
              onClick={() => state.touch(index)}
            >
              <span className={styles.icon}>{icon}</span>
              <SvgaView player={state.players[index]} className={styles.movie} />
              <span className={styles.label}>{label}</span>
              <span className={styles.place}>{`tab, ${index + 1} of ${items.length}`}</span>
            </button>
          )
        })}
      </div>
    </div>
  )
})

function moveByKey(event: KeyboardEvent<HTMLElement>, state: HomeTabBarState): void {
  const { selectedIndex, count } = state
  // The arrows wrap around. With four tabs, left from 0 gives (0 + 4 - 1) % 4 = 3; without adding
  // `count` it would be -1.
  const targets: Record<string, number> = {
    ArrowLeft: (selectedIndex + count - 1) % count,
    ArrowRight: (selectedIndex + 1) % count,
    Home: 0,
    End: count - 1,
  }
  const target = targets[event.key]
  // Other keys keep their usual effect, as the default is prevented only below.
  if (target === undefined) return
  event.preventDefault()
  state.touch(target)
  // Focus has to be moved by hand, since selecting a tab does not do it.
  event.currentTarget.querySelectorAll<HTMLElement>('[role="tab"]')[target]?.focus()
}
