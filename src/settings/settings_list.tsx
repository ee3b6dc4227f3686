/*
 * Puts only the rows into the scroll area, so the title bar above them stays where it is while
 * they scroll.
 */
import type { ReactNode } from 'react'
import { ScrollArea } from '../ui/lists/scroll_area'
import { PageBar } from '../ui/page_bar'
import styles from './settings_list.module.css'

/** A page of `SettingsRowItem`s. */
export function SettingsList({ title, children }: { title: string; children: ReactNode }) {
  return (
    <div className={styles.page}>
      <PageBar title={title} />
      <ScrollArea className={styles.rows}>{children}</ScrollArea>
    </div>
  )
}
