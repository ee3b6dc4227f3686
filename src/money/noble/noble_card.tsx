import { observer } from 'mobx-react-lite'
import type { CSSProperties } from 'react'
import { type NobleProgress, nobleProgressOf } from '../../net/money/noble_progress'
import type { NobleLevelProgress } from '../../net/money/noble_records'
import { ProgressRing } from '../../ui/controls/progress_ring'
import { Icon } from '../../ui/pictures/icon'
import { NetworkImage } from '../../ui/pictures/network_image'
import { EmptyShelf } from '../empty_shelf'
import styles from './noble_card.module.css'
import type { NoblePageState } from './noble_page_state'

/** The user's own rank and the way to the next one. */
export const NobleCard = observer(function NobleCard({ state }: { state: NoblePageState }) {
  const { status, statusFailure, loadStatus } = state
  const crest = <Icon name="noble_user_icon" size={105} />
  return (
    <section className={styles.card} aria-label="贵族身份">
      <div className={styles.panel}>
        {status?.iconLarge ? (
          <NetworkImage url={status.iconLarge} width={105} height={105} fallback={crest} />
        ) : (
          crest
        )}
        {status ? (
          <NobleRank status={status} />
        ) : (
          <div className={styles.unknown}>
            {statusFailure ? (
              <EmptyShelf reason={statusFailure.text} onRetry={loadStatus} />
            ) : (
              <ProgressRing size={20} stroke={2} />
            )}
          </div>
        )}
      </div>
    </section>
  )
})

function NobleRank({ status }: { status: NobleLevelProgress }) {
  return (
    <>
      {status.name ? (
        <p className={styles.rank}>
          贵族身份 · <strong>{status.name}</strong>
        </p>
      ) : (
        <>
          <p className={styles.none}>您当前还不是尊贵贵族</p>
          <p className={styles.hint}>月礼物消费10000钻石即可获取尊贵骑士贵族</p>
        </>
      )}
      <NobleProgressStrip progress={nobleProgressOf(status)} />
    </>
  )
}

const placeAt = (share: number) => ({ '--place': `${share * 100}%` }) as CSSProperties

/** What was spent lies above the bar, what it is measured by below it. */
function NobleProgressStrip({ progress }: { progress: NobleProgress | null }) {
  const { value = 0, reached = 0, promotion = 0, maintain = 0, keepRatio = 0 } = progress ?? {}
  return (
    <div className={styles.strip}>
      {progress && (
        <span className={styles.spent} style={placeAt(value)}>
          {reached}
        </span>
      )}
      <div className={styles.track}>
        <div className={styles.fill} style={{ width: `${value * 100}%` }} />
        {maintain > 0 && <span className={styles.mark} style={placeAt(keepRatio)} />}
      </div>
      <div className={styles.labels}>
        <span>当前消费</span>
        {maintain > 0 && (
          <span className={styles.keep} style={placeAt(keepRatio)}>
            保级值{maintain}
          </span>
        )}
        {progress && <span>{promotion ? `升级值${promotion}` : 'MAX'}</span>}
      </div>
    </div>
  )
}
