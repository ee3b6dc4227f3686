import type { KeyboardEvent, ReactNode } from 'react'
import { focusInPlace } from './focus_in_place'
import styles from './form.module.css'

interface FormProps {
  /** Without it Enter only puts the keyboard away. */
  onSubmit?: () => void
  className?: string
  children: ReactNode
}

/**
 * Fields and their button, wherever a page's design puts them. Enter goes on to the next empty field, or submits; a tap
 * beside the fields puts the keyboard away.
 */
export function Form({ onSubmit = releaseInput, className = '', children }: FormProps) {
  return (
    <form
      className={`${styles.form} ${className}`}
      noValidate
      onClick={event => event.target instanceof HTMLInputElement || releaseInput()}
      onKeyDown={goOn}
      onSubmit={event => {
        event.preventDefault()
        onSubmit()
      }}
    >
      {children}
    </form>
  )
}

function goOn(event: KeyboardEvent<HTMLFormElement>): void {
  if (event.key !== 'Enter' || event.defaultPrevented || event.nativeEvent.isComposing) return
  const fields = [...event.currentTarget.querySelectorAll<HTMLInputElement>('input:enabled')]
  const place = fields.indexOf(event.target as HTMLInputElement)
  const next = place < 0 ? undefined : fields.slice(place + 1).find(field => !field.value)
  if (!next) return
  event.preventDefault()
  focusInPlace(next)
}

function releaseInput(): void {
  const focused = document.activeElement
  if (focused instanceof HTMLInputElement) focused.blur()
}
