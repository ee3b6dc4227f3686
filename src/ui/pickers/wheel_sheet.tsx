import { useState } from 'react'
import type { PageContext } from '../../platform/pages/page_state'
import { Sheet, showSheet } from '../dialogs/sheet'
import styles from './pickers.module.css'
import { Wheel, type WheelProps } from './wheel'

/**
 * Lets the user choose one of some rows. There is nothing to confirm: whatever comes into the middle counts at once, and
 * `index` is where the wheel begins.
 */
export function showWheelSheet(context: PageContext, options: WheelProps): void {
  showSheet(context, () => <WheelSheet {...options} />, { barrierColor: 'rgb(0 0 0 / 20%)' })
}

function WheelSheet({ index: start, onChanged, ...options }: WheelProps) {
  const [index, setIndex] = useState(start)
  const change = (row: number) => {
    setIndex(row)
    onChanged(row)
  }
  return (
    <Sheet height={216}>
      <div className={styles.only}>
        <Wheel {...options} index={index} onChanged={change} />
      </div>
    </Sheet>
  )
}
