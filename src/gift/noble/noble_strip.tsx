import { observer } from 'mobx-react-lite'
import type { CSSProperties } from 'react'
import { AppRouter } from '../../app/router/app_router'
import { type NobleProgress, nobleProgressOf } from '../../net/money/noble_progress'
import { usePageContext } from '../../platform/pages/page_views'
import { usersOwn } from '../../platform/shared'
import { Icon } from '../../ui/pictures/icon'
import styles from './noble_strip.module.css'
import { NobleStripState } from './noble_strip_state'

/** How far the user is from the next rank. A tap tells more of the ranks. */
export const NobleStrip = observer(function NobleStrip() {
  const context = usePageContext()
  const { progress } = usersOwn(NobleStripState)
  return (
    <button type="button" className={styles.strip} onClick={() => AppRouter.openPage(context, 'noble')}>
      {progress?.icon ? (
        <RankIcon url={progress.icon} label="贵族等级" />
      ) : (
        <Icon name="noble_default" size={20} label="贵族等级" />
      )}
      <NobleProgressBar progress={nobleProgressOf(progress)} />
      {progress?.iconNext ? <RankIcon url={progress.iconNext} /> : <span className={styles.none} />}
    </button>
  )
})

/** As wide as the service draws it: a square would cut the rank's number off. */
function RankIcon({ url, label = '' }: { url: string; label?: string }) {
  return <img className={styles.rank} src={url} alt={label} />
}

function NobleProgressBar({ progress }: { progress: NobleProgress | null }) {
  const { value = 0, reached = 0, promotion = 0, maintain = 0, keepRatio = 0 } = progress ?? {}
  const left = `${keepRatio * 100}%`
  return (
    <span className={styles.bar}>
      <span className={styles.track}>
        <span className={styles.fill} style={{ width: `${value * 100}%` }} />
        {maintain > 0 && <span className={styles.mark} style={{ left }} />}
      </span>
      {maintain > 0 && (
        <span className={styles.keep} style={{ '--left': left } as CSSProperties}>
          保级值{maintain}
        </span>
      )}
      {progress && (
        <span className={styles.target}>
          {promotion ? `距离升级${Math.max(0, promotion - reached)}` : 'MAX'}
        </span>
      )}
    </span>
  )
}
