/**
 * What a file from outside may take of a phone's memory and time: more than the largest of gifts, filters and portraits
 * do. A hundred bytes can be made to fill a phone, or to keep it drawing. What goes beyond is left out, and logged once.
 */
export const MOST = {
  /** Of one file, as it comes and unpacked. */
  bytes: 16_000_000,
  /** Of all files that a store keeps. */
  stored: 64_000_000,
  /** Of a picture. Opened, each takes four bytes. */
  pixels: 16_000_000,
  /** Of all pictures of a movie that are open at once, in pixels. */
  open: 24_000_000,
  /** Of an archive. */
  files: 500,
  /** Moments, sprites, frames and shapes of a movie, for the memory that they take. */
  parts: 200_000,
  /** What a canvas draws for one moment of a movie, see `checkStrokes`: more would stop a slow phone for a second. */
  strokes: 3000,
  /** Of a movie or its pictures, in pixels. */
  side: 4096,
}

/** Counts up to a limit, and fails beyond it. Gives the sum so far. */
export function counter(what: keyof typeof MOST): (more?: number) => number {
  let sum = 0
  return (more = 1) => {
    sum += more
    // A file's numbers may be none.
    if (!(sum <= MOST[what])) throw new Error(`It has too many ${what}`)
    return sum
  }
}
