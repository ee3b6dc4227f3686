import { observer } from 'mobx-react-lite'
import { type CSSProperties, useState } from 'react'
import { present } from '../../models/record'
import type { NoblePrivilegeTab } from '../../net/money/noble_records'
import { usePageContext } from '../../platform/pages/page_views'
import { bringIntoView } from '../../ui/lists/bring_into_view'
import { Pager } from '../../ui/pagers/pager'
import { PagerController } from '../../ui/pagers/pager_controller'
import { Icon } from '../../ui/pictures/icon'
import { localImageUrl } from '../../ui/pictures/image_url'
import { NetworkImage } from '../../ui/pictures/network_image'
import { showNoblePrivilege } from './noble_notice'
import styles from './noble_ranks.module.css'

const IN_A_ROW = 3

/** A page for each family of ranks, all as high as the highest. */
export const NobleRanks = observer(function NobleRanks({ tabs }: { tabs: readonly NoblePrivilegeTab[] }) {
  const [pager] = useState(() => new PagerController())
  const rows = Math.max(...tabs.map(({ privileges }) => Math.ceil(present(privileges).length / IN_A_ROW)))
  return (
    <>
      <div className={styles.tabs} role="tablist" aria-label="贵族等级">
        {tabs.map(({ tab }, index) => (
          <button
            key={tab}
            ref={index === pager.page ? bringIntoView : undefined}
            type="button"
            role="tab"
            aria-selected={index === Math.round(pager.position)}
            className={styles.tab}
            onClick={() => pager.animateTo(index)}
          >
            {tab}
          </button>
        ))}
      </div>
      <div className={styles.pages} style={{ '--rows': rows } as CSSProperties}>
        <Pager
          className={styles.pager}
          controller={pager}
          count={tabs.length}
          renderPage={index => {
            const tab = tabs[index]
            return tab && <NobleRankPage tab={tab} />
          }}
        />
      </div>
    </>
  )
})

function NobleRankPage({ tab: { ranks, privileges } }: { tab: NoblePrivilegeTab }) {
  const context = usePageContext()
  return (
    <section
      className={styles.page}
      style={{ backgroundImage: `url(${localImageUrl('noble_privilege_bg')})` }}
    >
      <ul className={styles.ranks}>
        {present(ranks).map(({ name, pic }) => (
          <li key={name} className={styles.rank}>
            <NetworkImage url={pic} width={55} height={55} fallback={null} />
            {name}
          </li>
        ))}
      </ul>
      <h3 className={styles.heading}>
        <Icon name="noble_black_left_line" size={[70, 7]} />
        贵族标识特权
        <Icon name="noble_black_right_line" size={[70, 7]} />
      </h3>
      <ul className={styles.privileges}>
        {present(privileges).map(privilege => (
          <li key={privilege.name}>
            <button
              type="button"
              className={styles.privilege}
              onClick={() => showNoblePrivilege(context, privilege)}
            >
              <NetworkImage url={privilege.icon} width={48} height={48} fit="contain" fallback={null} />
              {privilege.name}
            </button>
          </li>
        ))}
      </ul>
    </section>
  )
}
