/*
 * Puts a relation list under a title that depends on its kind, and tracks the visit.
 */
import { useEffect } from 'react'
import { AnalyticsTracker } from '../../base/analytics_tracker'
import { Page } from '../../ui/page_bar'
import { RelationList, type RelationListProps } from './relation_list'
import styles from './relation_page.module.css'

/** The user's fans, or those whom the user follows. */
export function RelationPage({ kind, chatMode }: RelationListProps) {
  // Tracked after the page has been drawn, and again only if chatMode changes; without chatMode
  // the visit counts as coming from the user's own profile.
  useEffect(() => {
    AnalyticsTracker.trackVisit({ eid: 'fan_page_view', enter: chatMode ? 'msg' : 'my_profile' })
  }, [chatMode])
  return (
    <Page title={kind === 'fans' ? '粉丝' : '关注'}>
      <div className={styles.list}>
        <RelationList kind={kind} chatMode={chatMode} />
      </div>
    </Page>
  )
}
