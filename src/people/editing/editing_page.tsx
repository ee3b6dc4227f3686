import type { ReactNode } from 'react'
import { Button } from '../../ui/controls/button'
import { Page } from '../../ui/page_bar'
import styles from './editing_page.module.css'

interface EditingPageProps {
  title: string
  onSave: () => void
  /** As long as there is nothing to save yet, or a save runs. */
  busy?: boolean
  disabled?: boolean
  children: ReactNode
}

/** A page whose changes count when 保存 in its bar has been tapped. */
export function EditingPage({ title, onSave, busy, disabled, children }: EditingPageProps) {
  const save = (
    <Button look="yellow" size="small" className={styles.save} busy={busy} disabled={disabled} onTap={onSave}>
      保存
    </Button>
  )
  return (
    <Page className={styles.page} title={title} background="none" actions={save}>
      {children}
    </Page>
  )
}
