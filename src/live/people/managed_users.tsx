import { observer } from 'mobx-react-lite'
import { truncateText } from '../../base/utils/common_util'
import { formatOperationDate } from '../../base/utils/operation_date'
import { nameOf } from '../../models/user_info_model'
import type { VerifyInfo } from '../../net/live/room_manage_info'
import { Button } from '../../ui/controls/button'
import { LongList } from '../../ui/lists/long_list'
import { PagedListView } from '../../ui/lists/paged_list_view'
import { UserLevelBadge } from '../../ui/people/level_badges'
import { Avatar } from '../../ui/pictures/avatar'
import { scaledImageUrlWithMark } from '../../ui/pictures/image_url'
import { NetworkImage } from '../../ui/pictures/network_image'
import styles from './managed_users.module.css'
import type { ManagedKind, ManagedUsersState } from './managed_users_state'

const EMPTY: Record<ManagedKind, string> = {
  forbids: '没有被禁言的用户',
  kicks: '没有被踢出的用户',
  managers: '您当前没有管理员',
}

interface ManagedUsersProps {
  state: ManagedUsersState
  /** Over a live room. */
  dark?: boolean
  /** A tap on somebody. Over a live room it does nothing. */
  onOpen?: (user: VerifyInfo) => void
}

/** Those whom a room treats in a special way, each with the button that takes it back. */
export const ManagedUsers = observer(function ManagedUsers({ state, dark, onOpen }: ManagedUsersProps) {
  const { list, kind } = state
  return (
    <PagedListView list={list} emptyText={EMPTY[kind]}>
      <LongList rows={list.rows} rowKey={list.keyOf} rowHeight={kind === 'managers' ? 70 : 90}>
        {user => <Row user={user} state={state} dark={dark} onOpen={onOpen} />}
      </LongList>
    </PagedListView>
  )
})

const Row = observer(function Row({ user, state, dark, onOpen }: ManagedUsersProps & { user: VerifyInfo }) {
  const { id, portrait, level, noble, operatorNick, setTime, operatorType } = user
  const isManager = state.kind === 'managers'
  if (state.gone.has(id)) return <div className={styles.row} data-kind={state.kind} />
  return (
    <div className={styles.row} data-kind={state.kind}>
      <button type="button" className={styles.person} disabled={!onOpen} onClick={() => onOpen?.(user)}>
        <Avatar url={scaledImageUrlWithMark(portrait, 150, 150)} unscaled size={isManager ? 45 : 60} />
        <span className={styles.texts}>
          <span className={styles.line}>
            <span className={styles.nick}>{dark ? truncateText(nameOf(user), 8, '…') : nameOf(user)}</span>
            {isManager && <span className={styles.id}>(ID: {id})</span>}
          </span>
          <span className={styles.line}>
            <UserLevelBadge level={level} height={16} />
            {noble?.icon && (
              <NetworkImage url={noble.icon} width={20} height={20} fit="contain" unscaled fallback={null} />
            )}
          </span>
          {isManager || (
            <span className={styles.measure}>
              操作人: {operatorNick}
              <br />
              {formatOperationDate(setTime)} {operatorType}
            </span>
          )}
        </span>
      </button>
      <Button
        size="small"
        look={dark ? 'white' : 'yellow'}
        className={styles.revoke}
        busy={state.revoking.has(id)}
        label={`撤销 ${nameOf(user)}`}
        onTap={() => state.revoke(user, { dark })}
      >
        撤销
      </Button>
    </div>
  )
})
