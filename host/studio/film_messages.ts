/** Each film has the id under which the client places its picture. */
export type FilmOrder =
  | { t: 'open'; folder: string }
  | { t: 'play'; id: number; film: string; faces: [sender: string, receiver: string] }
  | { t: 'stop'; id: number }
  | { t: 'canvas'; id: number; canvas: OffscreenCanvas | null }

export type FilmReport =
  | { t: 'started'; id: number }
  | { t: 'firstFrame'; id: number }
  | { t: 'ended'; id: number }
  | { t: 'failed'; id: number; reason: string }
