/*
 * Draws one kind of relation list, fans or followings, in a paged list view with a text for when
 * it is empty. It makes a RelationListState for the kind and hands that same state to every row,
 * so that taps in a row end up there.
 */
import { observer } from 'mobx-react-lite'
import type { RelationKind } from '../../app/session/relation_pages'
import { usePageState } from '../../platform/pages/page_views'
import { LongList } from '../../ui/lists/long_list'
import { PagedListView } from '../../ui/lists/paged_list_view'
import { RelationListState } from './relation_list_state'
import { RelationRow } from './relation_row'

const ROW_HEIGHT = 83

/**
 * Being a Record over RelationKind, it makes the compiler ask for a text as soon as a kind is
 * added.
 */
const EMPTY: Record<RelationKind, string> = {
  fans: '还没有关注您的人哟~',
  followings: '您还没有关注的人哟~',
}

export interface RelationListProps {
  kind: RelationKind
  /** To choose whom to write to. */
  chatMode?: boolean
}

export const RelationList = observer(function RelationList({ kind, chatMode }: RelationListProps) {
  const state = usePageState(parent => new RelationListState(parent, kind))
  const { list } = state
  return (
    <PagedListView list={list} picture="live_empty1" emptyText={EMPTY[kind]}>
      <LongList rows={list.rows} rowKey={list.keyOf} rowHeight={ROW_HEIGHT}>
        {row => <RelationRow row={row} state={state} chatMode={chatMode} />}
      </LongList>
    </PagedListView>
  )
})
