import { observer } from 'mobx-react-lite'
import { useState } from 'react'
import { nameOf } from '../../models/user_info_model'
import type { ContributorEntry } from '../../net/live/live_end_stat'
import { LongList } from '../../ui/lists/long_list'
import { StandIn } from '../../ui/lists/paged_list_view'
import { ScrollArea } from '../../ui/lists/scroll_area'
import { Pager } from '../../ui/pagers/pager'
import { PagerController } from '../../ui/pagers/pager_controller'
import { TextTabs } from '../../ui/pagers/text_tabs'
import { Avatar } from '../../ui/pictures/avatar'
import { NetworkImage } from '../../ui/pictures/network_image'
import type { AnchorPanelsState, GiftRecord } from './anchor_panels_state'
import styles from './show_records.module.css'

const TABS = ['本场收益', '礼物记录']

/** What the show has brought: who gave how much, and each gift. */
export const ShowRecords = observer(function ShowRecords({ state }: { state: AnchorPanelsState }) {
  const [pager] = useState(() => new PagerController())
  const [totals] = state.contributors.answers
  return (
    <section className={styles.box}>
      <TextTabs
        titles={TABS}
        current={Math.round(pager.position)}
        onSelect={index => pager.animateTo(index)}
        label="本场记录"
        className={styles.tabs}
      />
      <div className={styles.pages}>
        <Pager
          controller={pager}
          count={TABS.length}
          keepPages
          onPageChanged={() => state.reloadIncome()}
          renderPage={index =>
            index === 0 ? <Contributions state={state} /> : <GiftRecords state={state} />
          }
        />
      </div>
      <p className={styles.totals}>
        <span>本场总计澜钻：{totals?.gold_num ?? '--'}</span>
        <span>打赏人数：{totals?.give_num ?? '--'}</span>
      </p>
    </section>
  )
})

const Empty = () => <p className={styles.empty}>还没人给宝宝送礼哦</p>

const Contributions = observer(function Contributions({ state }: { state: AnchorPanelsState }) {
  const { contributors: list, room } = state
  if (list.standIn === 'empty') return <Empty />
  if (list.standIn) {
    return (
      <div className={styles.standIn} data-surface="dark">
        <StandIn list={list} emptyText="" />
      </div>
    )
  }
  return (
    <ScrollArea controller={list.scroll}>
      <LongList rows={list.rows} rowHeight={38}>
        {(entry: ContributorEntry) => (
          <div className={styles.row}>
            <span className={styles.rank}>{entry.rank}</span>
            <Avatar
              url={entry.users?.portrait}
              size={30}
              label={nameOf(entry.users)}
              onTap={() => room.showPerson(entry.users)}
            />
            <span className={styles.nick}>{nameOf(entry.users)}</span>
            <span>{entry.gold_num} 澜钻</span>
          </div>
        )}
      </LongList>
    </ScrollArea>
  )
})

const GiftRecords = observer(function GiftRecords({ state: { gifts } }: { state: AnchorPanelsState }) {
  if (gifts.length === 0) return <Empty />
  return (
    <ScrollArea>
      <LongList rows={gifts} rowKey={({ id }) => id} rowHeight={38}>
        {(gift: GiftRecord) => (
          <div className={styles.row}>
            <span className={styles.sender}>{gift.sender}</span>
            <NetworkImage url={gift.picture} width={20} height={20} fit="contain" fallback={null} />
            <span className={styles.gift}>{gift.name}</span>
            <span>x {gift.count}</span>
          </div>
        )}
      </LongList>
    </ScrollArea>
  )
})
