import { observable, observableRef } from 'mobx'
import { UserManager } from '../app/session/user_manager'
import { AnalyticsTracker } from '../base/analytics_tracker'
import { RoomLinkBridge } from '../channels/room_link_bridge'
import { RoomMessageQueue } from '../channels/room_message_queue'
import type { JsonObject } from '../models/record'
import type { UserInfoModel } from '../models/user_info_model'
import { LiveNetManager } from '../net/live/live_net_manager'
import { askUntilHeard } from '../net/service_reply'
import { pause } from '../platform/deferred'
import { runGuarded } from '../platform/guarded_zone'
import { appLifecycle } from '../platform/host/app_lifecycle'
import { nativeLogInfo } from '../platform/log'
import { type PageContext, PageState } from '../platform/pages/page_state'
import { shared } from '../platform/shared'
import { LaterLayers } from './later_layers'
import type { Layer } from './layer'
import type { ManagedRoom } from './people/managed_users_state'
import { PeopleState, type SeenPerson } from './people/people_layer'
import { RoomDispatcher } from './room_dispatcher'
import type { EventTakers, ItemTakers, RoomMessageTaker } from './room_messages'

const ENTER_AGAIN = 2000
/** By then a stream that rested with the broadcaster's app is back, also for a platform that looks once a minute. */
const STREAM_BACK = 90_000

/** Only an answer ends a live: a request that failed says nothing about it. */
export const isOver = (reply: Awaited<ReturnType<typeof LiveNetManager.fetchLiveStat>>) =>
  reply.accepted && reply.record.alive !== 1

/** What lies in a live room, from the back to the front. */
export type Shelf = readonly (Layer<never> | LaterLayers)[]

/** A layer in a room that is open. */
interface RunningLayer {
  layer: Layer<never>
  /** Tells it from the others. */
  key: number
  state: PageState & RoomMessageTaker
}

/**
 * A live room, whoever looks at it: the viewer's page and the broadcaster's are each one. This is all that its layers
 * know of the page on which they lie.
 */
export abstract class LiveRoom extends PageState implements RoomMessageTaker {
  readonly openedAt = Date.now()
  /** This is the broadcaster's page. */
  readonly isOwn: boolean = false
  /** The layers at work, from the back to the front. */
  @observableRef accessor layers: readonly RunningLayer[] = []
  /** What the page itself does with messages. */
  readonly events: EventTakers = {}
  readonly items: ItemTakers = {
    end: () => {
      nativeLogInfo(`lorvan == room receive end : ${this.liveId}`)
      this.onLiveEnded()
    },
  }
  /** Two broadcasters are linked: the room's own picture has the left half of the screen. */
  @observable accessor sharesScreen = false
  /** So much of both pictures, from the scores up, is taken by who has won. */
  @observable accessor resultHeight = 0
  /** The viewer's first like is told in the chat: once, also for those who come back from a room above. */
  hasLiked = false
  #isIn = false
  #begun = 0
  #stopListening = () => {}

  constructor(
    parent: PageState | PageContext,
    private readonly shelf: Shelf,
  ) {
    super(parent)
  }

  abstract get liveId(): string
  /** The broadcaster; null while only the room's id is known. */
  abstract get host(): UserInfoModel | null
  /** What the live is about; may be empty. */
  abstract get title(): string
  /** Where the room's picture comes from; empty on the broadcaster's own page. */
  abstract get stream(): string
  /** Closes the room's page. */
  abstract leavePage(): void
  /** The platform says that the live is over. */
  abstract onLiveEnded(): void

  /** Follows the host; true when the service has taken it. Only viewers can. */
  followHost?(): Promise<boolean>
  /** Goes on to another room. A broadcaster cannot. */
  goToRoom?(liveId: string, source: string): void

  /** 0 while not known. */
  get hostUid(): number {
    return this.host?.id ?? 0
  }

  get ownUid(): number {
    return shared(UserManager).currentUser?.id ?? 0
  }

  /** The user broadcasts here. They may watch themselves as a viewer, from another phone. */
  get isHost(): boolean {
    return this.hostUid === this.ownUid
  }

  /** The state of another layer; null where the page has none, or before it begins. */
  layer<S>(type: abstract new (...args: never[]) => S): S | null {
    const found = this.layers.find(({ state }) => state instanceof type)
    return (found?.state as S | undefined) ?? null
  }

  /**
   * Opens the card of somebody who was tapped. `pos` is for tracking: 1 the host's bar, 2 the chat and the audience.
   * `home` is the room in which they are, where that is another one.
   */
  showPerson(
    person: SeenPerson | null | undefined,
    { pos, home = this }: { pos?: 1 | 2; home?: ManagedRoom } = {},
  ): void {
    if (!person?.id) return
    if (pos) AnalyticsTracker.trackAction({ eid: 'live_user_card', obj_uid: person.id, pos })
    this.layer(PeopleState)?.showCard(person, home)
  }

  /** Tells the room something; false when the host has not taken it. */
  say(tp: string, params: JsonObject): Promise<boolean> {
    return RoomLinkBridge.sendMessage(tp, params)
  }

  /** Begins the layers that come with the picture, or all. */
  protected beginLayers(which: 'early' | 'all'): void {
    const running = new Map(this.layers.map(one => [one.layer, one]))
    this.layers = this.shelf
      .flatMap(part => (part instanceof LaterLayers ? (part.layers ?? part.keeper) : part))
      .filter(({ early }) => early || which === 'all')
      .flatMap(layer => running.get(layer) ?? this.#newLayer(layer))
    for (const { state } of this.layers) runGuarded(() => state.begin())
  }

  /** None when it fails: the room does without. */
  #newLayer(layer: Layer<never>): RunningLayer[] {
    const made: RunningLayer[] = []
    runGuarded(() => made.push({ layer, key: this.#begun++, state: new layer.State(this as never) }))
    return made
  }

  /** For layers whose code has come while the room is open. */
  fillShelf(): void {
    if (this.#isIn) this.beginLayers('all')
  }

  /** Enters the room with all its layers, and again until the host has done so. `hello` are the words of "c.jr". */
  protected enter(hello: JsonObject): void {
    this.#isIn = true
    const dispatcher = new RoomDispatcher(() => [this, ...this.layers.map(({ state }) => state)])
    const listening = [
      this.own(shared(RoomMessageQueue).setHandler(dispatcher.handle)),
      this.onLifecycle(state => state === 'resumed' && void this.askWhetherOver()),
    ]
    this.#stopListening = () => {
      for (const stop of listening) stop()
    }
    void this.#connect(hello)
    // Services may answer the layers' questions by who is in the room.
    this.beginLayers('all')
  }

  /** No room tells again what it told before the viewer came, or while the app was away. */
  protected readonly askWhetherOver = this.latest(async wait => {
    const ask = () => askUntilHeard(wait, () => LiveNetManager.fetchLiveStat(this.liveId, this.context))
    let reply = await ask()
    if (this.isOwn && isOver(reply)) {
      await wait(pause(STREAM_BACK))
      reply = await ask()
    }
    // With its broadcaster away the stream rests again. Coming back asks anew.
    const isResting = this.isOwn && appLifecycle.state !== 'resumed'
    if (this.#isIn && isOver(reply) && !isResting) this.onLiveEnded()
  })

  #connect = this.latest(async (wait, hello: JsonObject) => {
    while (this.#isIn) {
      const entered = RoomLinkBridge.enterRoom(this.liveId)
      // A host need not answer: nothing waits for it but a second try.
      void this.say('c.jr', hello)
      if (await wait(entered)) return
      await wait(pause(ENTER_AGAIN))
    }
  })

  /** Ends the layers and leaves the room, after a last word. False when it had not been entered. */
  protected exit(sayGoodbye = () => {}): boolean {
    for (const { state } of this.layers.toReversed()) runGuarded(() => state.end())
    this.layers = []
    if (!this.#isIn) return false
    this.#isIn = false
    this.#stopListening()
    sayGoodbye()
    RoomLinkBridge.leaveRoom(this.liveId)
    return true
  }
}
