/*
 * Gives the gallery pages their sample addresses, a long text, and a titled frame for a row of
 * pieces.
 */
import type { ReactNode } from 'react'
import { Section } from '../../src/ui/section'
import styles from './gallery.module.css'

/**
 * Pads to two digits: 7 gives p07.webp, 12 gives p12.webp.
 */
export const face = (number: number) => `/host/people/p${String(number).padStart(2, '0')}.webp`
export const cover = (number: number) => `/host/covers/c${String(number).padStart(2, '0')}.webp`

export const LONG = '星光不问赶路人🌟，时光不负有心人👩‍🎤，直播间里每一次相遇都是久别重逢'

interface SamplesProps {
  title: string
  /** As over a live room. */
  dark?: boolean
  children: ReactNode
}

/** Pieces of one kind side by side. */
export function Samples({ title, dark, children }: SamplesProps) {
  // With undefined React leaves the attribute out, so a light sample carries no `data-surface`.
  return (
    <div className={styles.samples} data-surface={dark ? 'dark' : undefined}>
      <Section title={title}>
        <div className={styles.row}>{children}</div>
      </Section>
    </div>
  )
}
