import type { CSSProperties } from 'react'
import styles from './text_label.module.css'

interface TextLabelProps {
  text: string
  style?: CSSProperties
  textAlign?: 'left' | 'center' | 'right'
  /** Lines after which "…" ends the text; no limit without it. */
  maxLines?: number
}

/** A text as wide as its place. It keeps its line breaks and never runs out of its box. */
export function TextLabel({ text, style, textAlign, maxLines }: TextLabelProps) {
  return (
    <span
      className={styles.label}
      data-cut={maxLines}
      style={{ textAlign, WebkitLineClamp: maxLines === 1 ? undefined : maxLines, ...style }}
    >
      {text}
    </span>
  )
}
