import { observer } from 'mobx-react-lite'
import type { PageContext } from '../../platform/pages/page_state'
import { usePageState } from '../../platform/pages/page_views'
import { Button } from '../../ui/controls/button'
import { focusAtEnd } from '../../ui/controls/focus_in_place'
import { TextField } from '../../ui/controls/text_field'
import { Sheet, showSheet } from '../../ui/dialogs/sheet'
import styles from './text_input_sheet.module.css'
import { type TextInputOptions, TextInputSheetState } from './text_input_sheet_state'

/** Lets the user write a line above the keyboard. A tap beside it leaves everything as it was. */
export function showTextInputSheet(context: PageContext, options: TextInputOptions): void {
  // White on white cards, it needs a darker page behind it.
  showSheet(context, () => <TextInputSheet {...options} />, { barrierColor: 'rgb(0 0 0 / 20%)' })
}

const TextInputSheet = observer(function TextInputSheet(options: TextInputOptions) {
  const state = usePageState(parent => new TextInputSheetState(parent, options))
  const { hint, maxLength } = options
  return (
    <form
      // A button that took the focus from the field would close the keyboard under it.
      onMouseDown={event => event.target instanceof HTMLInputElement || event.preventDefault()}
      onSubmit={event => {
        event.preventDefault()
        state.confirmInput()
      }}
    >
      <Sheet
        height={110}
        left={
          <Button look="plain" className={styles.cancel} onTap={() => state.context.route.close()}>
            取消
          </Button>
        }
        right={
          <Button submits look="yellow" size="small" className={styles.save}>
            保存
          </Button>
        }
      >
        <label className={styles.line}>
          <TextField
            ref={focusAtEnd}
            className={styles.field}
            value={state.text}
            maxLength={maxLength}
            placeholder={hint}
            aria-label={hint}
            enterKeyHint="done"
            autoComplete="off"
            onTyped={text => {
              state.text = text
            }}
          />
          <span className={styles.count}>
            {state.length}/{maxLength}
          </span>
        </label>
      </Sheet>
    </form>
  )
})
