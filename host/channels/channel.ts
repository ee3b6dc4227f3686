import type { Fields } from '../fields'
import type { Host } from '../host'

/** Answers one method of a channel. An error is the call's failure: its message may reach the person. */
export type HostMethod = (host: Host, args: Fields) => unknown

export interface HostChannel {
  name: string
  methods: Record<string, HostMethod>
}

/** For methods whose answer nobody reads. */
export const accept: HostMethod = () => null

/** What a kit answers of somebody who has turned back: what it knows of them, or nothing. */
export const turnedBack = ({ settings }: Host, answer: object) => (settings.givesLeast ? null : answer)

export const addressOf = (path: string) => new URL(path, location.href).href
