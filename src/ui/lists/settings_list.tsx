import type { ReactNode } from 'react'
import { Page } from '../page_bar'
import { ScrollArea } from './scroll_area'
import styles from './settings_list.module.css'

interface SettingsListProps {
  title: string
  /** Between the rows and both edges of the screen, where it is not that of the settings. */
  padding?: number
  children: ReactNode
}

/** A page of `SettingsRowItem`s. */
export function SettingsList({ title, padding, children }: SettingsListProps) {
  return (
    <Page title={title}>
      <ScrollArea className={styles.rows} style={{ paddingInline: padding }}>
        {children}
      </ScrollArea>
    </Page>
  )
}
