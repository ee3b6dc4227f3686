import { observer } from 'mobx-react-lite'
import type { CSSProperties } from 'react'
import { AppRouter } from '../../app/router/app_router'
import { hasPage } from '../../app/router/pages'
import { usePageContext } from '../../platform/page_views'
import { usersOwn } from '../../platform/shared'
import { Icon } from '../../ui/pictures/icon'
import styles from './noble_strip.module.css'
import { type NobleProgressValues, NobleStripState, nobleProgressOf } from './noble_strip_state'

/** How far the user is from the next rank. A tap tells more of the ranks. */
export const NobleStrip = observer(function NobleStrip() {
  const context = usePageContext()
  const { progress } = usersOwn(NobleStripState)
  return (
    <button
      type="button"
      className={styles.strip}
      aria-label="贵族等级"
      disabled={!hasPage('noble')}
      onClick={() => AppRouter.openPage(context, 'noble')}
    >
      {progress?.icon ? <RankIcon url={progress.icon} /> : <Icon name="noble_default" size={20} />}
      <NobleProgressBar {...nobleProgressOf(progress)} />
      {progress?.iconNext && <RankIcon url={progress.iconNext} />}
    </button>
  )
})

/** As wide as the service draws it. */
function RankIcon({ url }: { url: string }) {
  return <img className={styles.rank} src={url} alt="" />
}

function NobleProgressBar({ value, keepRatio, targetText, keepValue, keepLabel }: NobleProgressValues) {
  const left = `${Math.min(1, keepRatio) * 100}%`
  return (
    <span className={styles.bar}>
      <span className={styles.track}>
        <span className={styles.fill} style={{ width: `${value * 100}%` }} />
        {keepLabel && <span className={styles.mark} style={{ left }} />}
      </span>
      {keepLabel && (
        <span className={styles.keep} style={{ '--left': left } as CSSProperties}>
          {keepLabel}
          {keepValue}
        </span>
      )}
      <span className={styles.target}>{targetText}</span>
    </span>
  )
}
