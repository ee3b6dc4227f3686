import { takeKeyboard } from '../ui/controls/focus_in_place'
import styles from './guardian_code_input.module.css'

export const GUARDIAN_CODE_LENGTH = 4

interface GuardianCodeInputProps {
  label: string
  code: string
  onChanged: (text: string) => void
}

/** Nobody sees the caret: deleting and typing must always work on the last digit, wherever a finger touched the boxes. */
function keepCaretAtEnd({ currentTarget: field }: { currentTarget: HTMLInputElement }): void {
  const end = field.value.length
  if (field.selectionStart !== end || field.selectionEnd !== end) field.setSelectionRange(end, end)
}

/** Four boxes over the real field, which cannot be seen. */
export function GuardianCodeInput({ label, code, onChanged }: GuardianCodeInputProps) {
  const cursor = Math.min(code.length, GUARDIAN_CODE_LENGTH - 1)
  return (
    <div className={styles.code}>
      <input
        ref={takeKeyboard}
        className={styles.field}
        type="text"
        inputMode="numeric"
        pattern="[0-9]*"
        autoComplete="off"
        aria-label={label}
        value={code}
        onChange={event => onChanged(event.target.value)}
        onSelect={keepCaretAtEnd}
      />
      {Array.from({ length: GUARDIAN_CODE_LENGTH }, (_, place) => (
        <span
          // biome-ignore lint/suspicious/noArrayIndexKey: a box is its place
          key={place}
          className={styles.box}
          data-cursor={place !== cursor ? undefined : place < code.length ? 'after' : 'before'}
          aria-hidden="true"
        >
          {place < code.length && '●'}
        </span>
      ))}
    </div>
  )
}
