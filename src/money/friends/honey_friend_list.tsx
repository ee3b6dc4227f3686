import { formatDay } from '../../base/utils/common_util'
import { usePageContext } from '../../platform/pages/page_views'
import { Button } from '../../ui/controls/button'
import { PagedListView, type PagedListViewProps } from '../../ui/lists/paged_list_view'
import { Page } from '../../ui/page_bar'
import { showHoneyFriendRule } from './honey_friend_explanations'
import styles from './honey_friend_pages.module.css'
import type { Rule } from './honey_friend_texts'

/** A page of close friends, with the way to the rules. */
export function HoneyFriendList({
  title,
  rule,
  ...list
}: PagedListViewProps & { title: string; rule: Rule }) {
  const context = usePageContext()
  return (
    <Page
      className={styles.page}
      title={title}
      background="#f6f6f6"
      actions={
        <Button look="plain" className={styles.rule} onTap={() => showHoneyFriendRule(context, rule)}>
          规则说明
        </Button>
      }
    >
      <div className={styles.list}>
        <PagedListView {...list} />
      </div>
    </Page>
  )
}

/** "2024.03.05 到期"; nothing where no day is known. */
export function ExpiryText({ seconds }: { seconds: number }) {
  if (!seconds) return null
  const day = formatDay(new Date(seconds * 1000)).replaceAll('-', '.')
  return <span className={styles.expiry}>{day} 到期</span>
}
