import type { ReactNode } from 'react'
import { PageBar } from '../page_bar'
import { ScrollArea } from './scroll_area'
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
