/*
 * Gives pickers their common frame and turns a sheet into a promise of a choice. `showPicker`
 * opens the sheet and passes the picker a callback that closes its route with the chosen value;
 * `PickerSheet` draws the title, the two buttons and the wheels.
 */
import type { ReactNode } from 'react'
import type { PageContext } from '../../platform/pages/page_state'
import { usePageContext } from '../../platform/pages/page_views'
import { Button } from '../controls/button'
import { Sheet, showSheet } from '../dialogs/sheet'
import styles from './pickers.module.css'

/** Opens a picker whose choice is confirmed. Nothing comes back when the user turns away from it. */
export async function showPicker<T>(
  context: PageContext,
  build: (onDone: (choice: T) => void) => ReactNode,
): Promise<T | undefined> {
  return showSheet<T>(context, route => build(choice => route.close(choice)))?.closed
}

interface PickerSheetProps {
  title: string
  onDone: () => void
  /** The wheels, side by side. */
  children: ReactNode
}

export function PickerSheet({ title, onDone, children }: PickerSheetProps) {
  // Cancelling closes the route without a value, which is how undefined reaches the caller.
  // Confirming only calls `onDone`, so the picker itself has to pass on its choice.
  const { route } = usePageContext()
  return (
    <Sheet
      title={title}
      height={310}
      left={
        <Button look="plain" size="small" onTap={() => route.close()}>
          取消
        </Button>
      }
      right={
        <Button look="yellow" size="small" className={styles.done} onTap={onDone}>
          确定
        </Button>
      }
    >
      <div className={styles.wheels}>{children}</div>
    </Sheet>
  )
}
