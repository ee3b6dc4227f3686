import 'react'

/** What an element says of itself to code and styles that lie elsewhere. React writes out `false`: leave it away. */
declare module 'react' {
  interface HTMLAttributes<T> {
    /** Acts at once, as what sends, pays or ends something: a finger that stays waits a second. See `useTapGuard`. */
    'data-acts'?: true
    /** Does no harm, and takes each tap, also one that was meant for what lay there before. See `useTapGuard`. */
    'data-any-press'?: true
    /** No button, but a tap on it does something. See `useTapGuard`. */
    'data-barrier'?: true
    /** Has drags of its own: no page and no list around it follows a finger that comes down here. */
    'data-own-drag'?: true
    /** A list: one around it leaves it its fingers. See `DragScroll`. */
    'data-scroller'?: true
    /** Has a colour. It opens where the host draws a picture beneath what comes after it. See `HostWindows`. */
    'data-ground'?: true
    /** May look smaller than a finger: takes taps in a place at least 44 wide and high. */
    'data-reach'?: true
    /** Whatever lies in it has the colours for dark grounds. */
    'data-surface'?: 'dark'
  }
}
