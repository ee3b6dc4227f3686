import { Camera } from './camera'
import { callChannel } from './channels/channels'
import { shake } from './channels/log_uploader_channel'
import { openLink, openPush } from './channels/message_channels'
import { ClientLink } from './client_link'
import type { FaultKind } from './faults'
import { onFileServer } from './file_server'
import type { Host } from './host'
import { words } from './mail/letter'
import { Mail } from './mail/mail'
import { PhoneFiles } from './phone/files'
import type { Screens } from './phone/phone'
import type { PicturesBeneath } from './phone/pictures_beneath'
import { Resources } from './phone/resources'
import { review } from './review'
import { flood } from './rooms/flood'
import { give } from './rooms/happenings'
import { RoomLink, type RoomPacket } from './rooms/room_link'
import { fulfil, type RoomWish } from './rooms/room_wishes'
import { askService } from './services/services'
import type { HostSession } from './session'
import type { HostSettings } from './settings'
import { Projector } from './studio/projector'
import type { Studio } from './studio/studio'
import { Textures } from './textures'
import { firstBroadcaster } from './world/cast'
import type { World } from './world/world'

interface Parts {
  settings: HostSettings
  world: World
  session: HostSession
  screens: Screens
  studio: Studio
  insets(): { top: number; bottom: number }
  beneath?: PicturesBeneath
}

/** The host as a whole. `window.standInHost` is one: its public methods serve journeys and the console. */
export class StandInHost implements Host {
  readonly settings: HostSettings
  readonly world: World
  readonly session: HostSession
  readonly screens: Screens
  readonly studio: Studio
  readonly projector: Projector
  readonly pulled = new Map<number, string>()
  readonly files = new PhoneFiles()
  readonly resources = new Resources()
  readonly camera = new Camera(this)
  readonly textures = new Textures()
  readonly roomLink = new RoomLink(this)
  readonly mail = new Mail(this)
  readonly link: ClientLink
  readonly #beneath: PicturesBeneath | undefined
  #calls = new Map<string, unknown[]>()

  constructor({ settings, world, session, screens, studio, insets, beneath }: Parts) {
    this.settings = settings
    this.world = world
    this.session = session
    this.screens = screens
    this.studio = studio
    this.#beneath = beneath
    this.projector = new Projector(world.site)
    world.rooms.phoneUid = () => session.savedUid
    this.link = new ClientLink({
      facts: () => ({
        platform: settings.platform,
        insets: insets(),
        drawsBeneath: settings.drawsBeneath,
      }),
      call: (channel, method, args) => this.#call(channel, method, args),
      texture: (id, place, canvas) => {
        const fresh = settings.drawsBeneath ? beneath?.place(id, place) : canvas
        if (fresh || !place) this.textures.place(id, fresh, place !== null)
      },
      opened: () => {
        this.#endClientBefore()
        this.#clientOpened()
      },
      translate: settings.givesLeast ? onFileServer : undefined,
    })
  }

  callClient(channel: string, method: string, args: unknown = null): Promise<unknown> {
    return this.link.call(channel, method, args)
  }

  callService(method: 'get' | 'post', key: string, params: unknown): Promise<unknown> {
    this.#remember(key, params)
    return this.settings.faults.run(
      key,
      () => askService(this, method, key, params),
      message => ({ dm_error: 1, error_msg: message }),
    )
  }

  /** Tells a method or a service to fail, or with `null` to work again. */
  fault(name: string, kind: FaultKind | null, delay?: number): void {
    this.settings.faults.set(name, kind, delay)
  }

  /** How often the client called this method or service. */
  count(name: string): number {
    return this.requests(name).length
  }

  /** What it sent each time. */
  requests(name: string): unknown[] {
    return this.#calls.get(name) ?? []
  }

  /** Someone writes to the user. */
  message(body = '今晚八点开播，记得来哦', from = firstBroadcaster): void {
    this.mail.send(from, this.session.uid, words(body))
  }

  /** Lets something happen in the rooms, or with `false` ends what lasts. */
  room(wish: RoomWish, on = true): void {
    fulfil(this, wish, on)
  }

  /** Any packet, from the entered room unless it has a "liveid". */
  roomMessage(packet: RoomPacket): void {
    this.roomLink.send(packet)
  }

  /** Somebody in the entered room gives its host so many of a gift. */
  gift(name: string, count = 1): void {
    const gift = this.world.gifts.find(one => one.name === name)
    if (!gift) throw new Error(`No gift is called "${name}"`)
    give(this, { gift, count })
  }

  /** Many messages in the entered room. */
  flood(perSecond = 200, seconds = 60): void {
    flood(this.roomLink, this.world, perSecond, seconds)
  }

  /** A tapped notification. */
  push(link: string): Promise<unknown> {
    return openPush(this, link)
  }

  /** A link opened from outside. */
  open(link: string): Promise<unknown> {
    return openLink(this, link)
  }

  /** The person shakes the phone: where the client wants it, that uploads the app's logs. */
  shake(): Promise<void> {
    return shake(this)
  }

  /** The next request that needs a login answers 604. */
  expireSession(): void {
    this.session.expire()
  }

  #call(channel: string, method: string, args: unknown): Promise<unknown> {
    this.#remember(method, args)
    return this.settings.faults.run(
      method,
      () => callChannel(this, channel, method, args),
      message => {
        throw new Error(message)
      },
    )
  }

  /** The newest thousand of each are enough for any journey, and bounded for a long evening. */
  #remember(name: string, args: unknown): void {
    const calls = this.#calls.get(name) ?? []
    calls.push(args)
    if (calls.length > 1000) calls.shift()
    this.#calls.set(name, calls)
  }

  /** It may have ended in the middle of a room, and nobody else knows of what it has left running. */
  #endClientBefore(): void {
    this.textures.releaseAll()
    this.#beneath?.clear()
    this.roomLink.leave(this.roomLink.liveId)
  }

  #clientOpened(): void {
    review(this)
    const { push, link, after, addressesAfter } = this.settings
    if (addressesAfter > 0 && addressesAfter < Infinity)
      setTimeout(() => void this.callClient('kadu.base.bridge', 'serviceInfoInited'), addressesAfter)
    setTimeout(() => {
      if (push) void this.push(push)
      if (link) void this.open(link)
    }, after * 1000)
  }
}
