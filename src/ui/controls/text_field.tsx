import { type ComponentProps, useImperativeHandle, useLayoutEffect, useRef } from 'react'
import { charactersOf, truncateText } from '../../base/utils/common_util'

interface TextFieldProps extends Omit<ComponentProps<'input'>, 'value' | 'maxLength' | 'onChange'> {
  value: string
  /** In characters as people see them. A text that is longer already stays. */
  maxLength?: number
  /** What remains of a text that was typed, pasted or filled in. */
  clean?: (text: string) => string
  onTyped: (text: string) => void
}

/**
 * Refuses what it cannot hold where it is typed: whatever stands there stays, and so does the cursor. What is still being
 * composed may be longer on the screen, as few characters are left of its letters; `onTyped` hears only what fits.
 */
export function TextField({ value, maxLength = Infinity, clean, onTyped, ref, ...look }: TextFieldProps) {
  const field = useRef<HTMLInputElement>(null)
  const told = useRef('')
  useLayoutEffect(() => {
    if (!field.current || value === told.current) return
    field.current.value = value
    told.current = value
  }, [value])
  useImperativeHandle(ref, () => field.current as HTMLInputElement, [])
  const take = (input: HTMLInputElement, isComposing: boolean) => {
    const cursor = input.selectionStart ?? input.value.length
    const fitted = fitTyped(input.value, cursor, Math.max(maxLength, charactersOf(value).length), clean)
    if (!isComposing && fitted.text !== input.value) {
      input.value = fitted.text
      input.setSelectionRange(fitted.cursor, fitted.cursor)
    }
    told.current = fitted.text
    onTyped(fitted.text)
  }
  return (
    <input
      {...look}
      ref={field}
      onChange={event => take(event.target, (event.nativeEvent as InputEvent).isComposing)}
      onCompositionEnd={event => take(event.currentTarget, false)}
    />
  )
}

/** What was typed last stands before the cursor: there a text that became too long is cut. */
function fitTyped(text: string, cursor: number, maxLength: number, clean = (typed: string) => typed) {
  const after = truncateText(clean(text.slice(cursor)), maxLength)
  const before = truncateText(clean(text.slice(0, cursor)), maxLength - charactersOf(after).length)
  return { text: before + after, cursor: before.length }
}
