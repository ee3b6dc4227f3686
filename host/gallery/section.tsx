/*
 * Lays out one titled block of the gallery: a small heading above a wrapping row that holds
 * whatever children it is given.
 */
import type { ReactNode } from 'react'

export function Section({ title, children }: { title: string; children: ReactNode }) {
  return (
    <section style={{ padding: '14px 15px', borderBottom: '1px solid var(--line)' }}>
      <h2 style={{ marginBottom: 10, color: 'var(--text-secondary)', fontSize: 12 }}>{title}</h2>
      <div style={{ display: 'flex', flexWrap: 'wrap', gap: 10, alignItems: 'center' }}>{children}</div>
    </section>
  )
}
