/*
 * Shows whom the user has blocked, each row with an avatar, a name and a button to remove that
 * person. Rows and removal both come from a BlacklistPageState, which the component gets through
 * usePageState. The button asks for confirmation only; the request goes out from the state once
 * the action sheet is answered.
 */
import { observer } from 'mobx-react-lite'
import { nameOf } from '../../models/user_info_model'
import { usePageState } from '../../platform/pages/page_views'
import { IconButton } from '../../ui/controls/icon_button'
import { LongList } from '../../ui/lists/long_list'
import { PagedListView } from '../../ui/lists/paged_list_view'
import { Page } from '../../ui/page_bar'
import { Avatar } from '../../ui/pictures/avatar'
import styles from './blacklist_page.module.css'
import { BlacklistPageState } from './blacklist_page_state'
import page from './relation_page.module.css'

/** Whom the user has blocked, and the way to take that back. */
export const BlacklistPage = observer(function BlacklistPage() {
  // confirmRemove may be taken out of the state here because it is an arrow function held in a
  // field; a plain method would lose its `this`.
  const { list, confirmRemove } = usePageState(parent => new BlacklistPageState(parent))
  return (
    <Page title="黑名单">
      <div className={page.list}>
        <PagedListView list={list} emptyText="黑名单为空">
          <LongList rows={list.rows} rowKey={list.keyOf} rowHeight={80}>
            {user => (
              <div className={styles.row}>
                <Avatar url={user.portrait} size={52} />
                <span className={styles.nick}>{nameOf(user)}</span>
                <IconButton
                  icon="del_phone_num"
                  size={20}
                  label={`移除${nameOf(user)}`}
                  onTap={() => confirmRemove(user)}
                />
              </div>
            )}
          </LongList>
        </PagedListView>
      </div>
    </Page>
  )
})
