import type { Screens } from './phone/phone'
import type { HostSession } from './session'
import type { HostSettings } from './settings'
import type { Textures } from './textures'
import type { World } from './world/world'

/** What channels and services work with. */
export interface Host {
  readonly settings: HostSettings
  readonly world: World
  readonly session: HostSession
  readonly screens: Screens
  readonly textures: Textures
  /** Calls the client. */
  callClient(channel: string, method: string, args?: unknown): Promise<unknown>
  /** Asks a service, as the client does through "ntHttpGet" and "ntHttpPost". */
  callService(method: 'get' | 'post', key: string, params: unknown): Promise<unknown>
}
