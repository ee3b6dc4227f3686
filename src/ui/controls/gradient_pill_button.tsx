import type { CSSProperties } from 'react'
import styles from './gradient_pill_button.module.css'

export interface PillButtonOptions {
  backgroundColor?: string
  /** From left to right; covers the background colour. */
  gradientColors?: string[]
  fontWeight?: number
}

/** A button with round ends. Without `onTap` it is drawn all the same and ignores taps. */
export function gradientPillButton(
  labelColor: string,
  label: string,
  onTap: (() => void) | null | undefined,
  fontSize: number,
  height: number,
  width: number,
  { backgroundColor = '#fff', gradientColors, fontWeight = 400 }: PillButtonOptions = {},
) {
  return (
    <PillButton
      text={label}
      onTap={onTap}
      size={{ width, height }}
      style={{
        background: gradientColors ? gradientOf(gradientColors) : backgroundColor,
        color: labelColor,
        fontSize,
        fontWeight,
      }}
    />
  )
}

export interface GradientActionButtonProps {
  text: string
  textStyle?: CSSProperties
  /** From left to right. */
  colors: string[]
  size: { width: number; height: number }
  onTap?: (() => void) | null
}

/** The large button that ends a step of a form. */
export function GradientActionButton({ text, textStyle, colors, size, onTap }: GradientActionButtonProps) {
  return (
    <PillButton
      text={text}
      onTap={onTap}
      size={size}
      style={{ background: gradientOf(colors), ...textStyle }}
    />
  )
}

function PillButton(props: {
  text: string
  onTap: (() => void) | null | undefined
  size: { width: number; height: number }
  style: CSSProperties
}) {
  const { text, onTap, size, style } = props
  return (
    <button
      type="button"
      className={styles.pill}
      style={{ ...size, borderRadius: size.height / 2, ...style }}
      disabled={!onTap}
      onClick={() => onTap?.()}
    >
      {text}
    </button>
  )
}

function gradientOf(colors: string[]): string {
  return colors.length === 1 ? String(colors[0]) : `linear-gradient(90deg, ${colors.join(', ')})`
}
