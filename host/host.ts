import type { Camera } from './camera'
import type { Mail } from './mail/mail'
import type { PhoneFiles } from './phone/files'
import type { Screens } from './phone/phone'
import type { Resources } from './phone/resources'
import type { RoomLink } from './rooms/room_link'
import type { HostSession } from './session'
import type { HostSettings } from './settings'
import type { Projector } from './studio/projector'
import type { Studio } from './studio/studio'
import type { Textures } from './textures'
import type { World } from './world/world'

/** What channels and services work with. */
export interface Host {
  readonly settings: HostSettings
  readonly world: World
  readonly session: HostSession
  readonly screens: Screens
  readonly files: PhoneFiles
  readonly resources: Resources
  readonly camera: Camera
  readonly textures: Textures
  readonly studio: Studio
  /** The streams that the client plays, by the id of their picture. */
  readonly pulled: Map<number, string>
  readonly projector: Projector
  /** The connection to the room that the client has entered. */
  readonly roomLink: RoomLink
  readonly mail: Mail
  /** Calls the client. */
  callClient(channel: string, method: string, args?: unknown): Promise<unknown>
  /** Asks a service, as the client does through "ntHttpGet" and "ntHttpPost". */
  callService(method: 'get' | 'post', key: string, params: unknown): Promise<unknown>
}
