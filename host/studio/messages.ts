import type { Look } from './look'

/** What the performer may be asked to do. */
export type Gesture = 'wave' | 'thank'

/** Each picture has the id under which the client places it. */
export type StudioOrder =
  | { t: 'open'; folder: string }
  | { t: 'warm'; person: number }
  | { t: 'start'; id: number; person: number }
  | { t: 'stop'; id: number }
  | { t: 'canvas'; id: number; canvas: OffscreenCanvas | null }
  | { t: 'gesture'; person: number; gesture: Gesture }
  | { t: 'look'; id: number; look: Look }
  | { t: 'ask'; id: number }

export type StudioReport = { t: 'firstFrame'; id: number } | { t: 'told'; id: number; text: string }
