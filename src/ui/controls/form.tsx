import type { ReactNode } from 'react'

interface FormProps {
  onSubmit: () => void
  className?: string
  children: ReactNode
}

/** Fields and their button, wherever a page's design puts them. Enter submits; a tap beside the fields puts the keyboard away. */
export function Form({ onSubmit, className, children }: FormProps) {
  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: only puts the soft keyboard away
    <form
      className={className}
      noValidate
      onClick={event => event.target instanceof HTMLInputElement || releaseInput()}
      onSubmit={event => {
        event.preventDefault()
        onSubmit()
      }}
    >
      {children}
    </form>
  )
}

function releaseInput(): void {
  const focused = document.activeElement
  if (focused instanceof HTMLInputElement) focused.blur()
}
