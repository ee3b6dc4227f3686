/*
 * Draws the fields for a name and an identity number over a state that its caller owns. Typing
 * writes straight into that state, and its observable values come back into the fields. Submitting
 * the form calls the state's submit, which does the checking; once the state is locked, both
 * fields are disabled.
 */
import { observer } from 'mobx-react-lite'
import type { ReactNode } from 'react'
import { Form } from '../controls/form'
import { TextField } from '../controls/text_field'
import styles from './real_name_form.module.css'
import { ID_NUMBER_LENGTH, idNumberIn, type RealNameFormState } from './real_name_form_state'

interface RealNameFormProps {
  state: RealNameFormState
  /** The button that submits. */
  children: ReactNode
}

/** The two fields for who somebody is. The phone remembers neither. */
export const RealNameForm = observer(function RealNameForm({ state, children }: RealNameFormProps) {
  const { name, idNumber, locked } = state
  return (
    <Form onSubmit={() => void state.submit()} className={styles.form}>
      <RealNameRow label="真实姓名">
        <input
          value={name}
          disabled={locked}
          placeholder="请输入姓名"
          aria-label="真实姓名"
          autoComplete="off"
          autoCorrect="off"
          spellCheck={false}
          enterKeyHint="next"
          onChange={event => {
            // Kept as typed, spaces included: trimming here would take away a space before the
            // next word is typed. The state trims when it submits.
            state.name = event.target.value
          }}
        />
      </RealNameRow>
      <RealNameRow label="身份证号">
        <TextField
          value={idNumber}
          maxLength={ID_NUMBER_LENGTH}
          clean={idNumberIn}
          disabled={locked}
          placeholder="请输入身份证号"
          aria-label="身份证号"
          autoComplete="off"
          autoCorrect="off"
          autoCapitalize="characters"
          spellCheck={false}
          enterKeyHint="done"
          onTyped={text => {
            state.idNumber = text
          }}
        />
      </RealNameRow>
      {children}
    </Form>
  )
})

/**
 * The label is a plain span that is not tied to the field, so a field put in here needs its own
 * aria-label.
 */
export function RealNameRow({ label, children }: { label: string; children: ReactNode }) {
  return (
    <div className={styles.row}>
      <span className={styles.label}>{label}</span>
      {children}
    </div>
  )
}
