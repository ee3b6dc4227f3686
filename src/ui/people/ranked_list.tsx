import { observer } from 'mobx-react-lite'
import type { ReactNode } from 'react'
import type { UserInfoModel } from '../../models/user_info_model'
import { LongList } from '../lists/long_list'
import { PagedListView, type PagedListViewProps } from '../lists/paged_list_view'

export interface RankedPerson {
  /** Diamonds given in the period. */
  contribution: number | null
  guardType?: number | null
  user: UserInfoModel | null
}

interface RankedListProps {
  /** The best first. */
  list: Omit<PagedListViewProps['list'], 'rows'> & { readonly rows: readonly RankedPerson[] }
  /** One of the first three places. Without a person it is free, or `isOpen`: nobody knows yet. */
  renderWinner: (person: RankedPerson | undefined, place: number, isOpen: boolean) => ReactNode
  /** Everybody from place 4 on. */
  renderRow: (person: RankedPerson, place: number) => ReactNode
  rowHeight: number
  /** Of the row that the first three share. */
  podiumClass: string
}

/** From the left to the right. */
const PODIUM = [2, 1, 3]

/** People by their place, with the first three on a podium. Their places are those in the list. */
export const RankedList = observer(function RankedList(props: RankedListProps) {
  const { list, renderWinner, renderRow, rowHeight, podiumClass } = props
  const isOpen = list.standIn !== null && list.standIn !== 'empty'
  const podium = PODIUM.map(place => <li key={place}>{renderWinner(list.rows[place - 1], place, isOpen)}</li>)
  return (
    <PagedListView list={list} emptyText="" head={<ol className={podiumClass}>{podium}</ol>}>
      <LongList rows={list.rows.slice(3)} rowHeight={rowHeight}>
        {(person, at) => renderRow(person, at + 4)}
      </LongList>
    </PagedListView>
  )
})
