/*
 * Joins title tabs and a pager through one controller and draws a relation list in chat mode for
 * each page.
 */
import { useState } from 'react'
import { Page } from '../../ui/page_bar'
import { Pager } from '../../ui/pagers/pager'
import { PagerController } from '../../ui/pagers/pager_controller'
import { TitleTabs } from '../../ui/pagers/title_tabs'
import { RelationList } from './relation_list'
import styles from './relation_page.module.css'

/**
 * The order must match the titles given to the tabs, fans first, since both go by the index.
 */
const KINDS = ['fans', 'followings'] as const

/** Fans and followed users side by side, to choose whom to write to. */
export function RelationTabsPage() {
  // Made by an initialiser, so the same controller survives every later render.
  const [pager] = useState(() => new PagerController())
  return (
    <Page>
      <div className={styles.tabs}>
        <TitleTabs controller={pager} titles={['粉丝', '关注']} label="粉丝和关注" />
      </div>
      <div className={styles.list}>
        <Pager
          controller={pager}
          count={KINDS.length}
          keepPages
          renderPage={index => <RelationList kind={KINDS[index] ?? 'fans'} chatMode />}
        />
      </div>
    </Page>
  )
}
