import { pauseForNetwork } from '../platform/host/connectivity'
import { UsersOwn, usersOwn } from '../platform/shared'
import { askUntilHeard, isLost, lookTwice, type ServiceReply, UNTIL_HEARD } from './service_reply'

/** Something that the user changes on the platform. */
export interface Change<Sent, Found> {
  /** What it changes, as "relation 2005". Changes of one thing, and those that need each other, go out in their order. */
  about: string
  send: () => Promise<ServiceReply<Sent>>
  /** Asks how it is now, for an answer that got lost. */
  ask?: () => Promise<ServiceReply<Found>>
  /** Whether it is so now, whoever has done it. */
  isDone?: (found: Found) => boolean
  /**
   * Brings the client to what the platform has, also when that is heard after the change was told as failed. What came
   * of it is told by the page that has waited for the reply.
   */
  onDone?: (record: Sent | Found) => void
}

/** The changes of one user. What is still to be sent when the session ends is dropped. */
export class Changes extends UsersOwn {
  /** The latest change of each thing. */
  readonly #latest = new Map<string, Promise<unknown>>()

  /** Ask for it before the first step of a change that has several: the next user's are others. */
  async send<Sent, Found = never>(change: Change<Sent, Found>): Promise<ServiceReply<Sent | Found>> {
    // One that broke does not keep the others back.
    const before = this.#latest.get(change.about)?.catch(() => {})
    const isLatest = () => this.#latest.get(change.about) === sent
    const sent = Promise.resolve(before).then(() => this.#send(change, isLatest))
    this.#latest.set(change.about, sent)
    // So that no page tells those who have gone what became of it.
    return (await sent) ?? new Promise<never>(() => {})
  }

  /** Null where there is nobody left to tell. */
  async #send<Sent, Found>(
    { send, ask, isDone = () => false, onDone }: Change<Sent, Found>,
    isLatest: () => boolean,
  ): Promise<ServiceReply<Sent | Found> | null> {
    if (!this.alive) return null
    const reply: ServiceReply<Sent | Found> = await send()
    const isThere = (found: ServiceReply<Found>) => found.accepted && isDone(found.record)
    const found = ask && isLost(reply) ? await lookTwice(ask, isThere, () => this.alive) : null
    if (!this.alive) return null
    const outcome = found && isThere(found) ? found : reply
    if (outcome.accepted) onDone?.(outcome.record)
    else if (ask && found && !found.accepted && onDone) {
      const seek = this.latest(async wait => {
        await wait(pauseForNetwork(UNTIL_HEARD.rest))
        const late = await askUntilHeard(wait, ask)
        if (late.accepted && isLatest() && isDone(late.record)) onDone(late.record)
      })
      void seek()
    }
    // The login-expired dialog has told it.
    return outcome.accepted || outcome.text ? outcome : null
  }
}

/**
 * Sends a change that is neither a payment nor a letter. A refusal is for the caller to tell. When the answer gets lost,
 * the platform is asked whether it was done, twice within five seconds; where it does not say it counts as failed, and is
 * asked for again until somebody knows. Nothing after it runs when the session has ended meanwhile.
 */
export function sendChange<Sent, Found = never>(
  change: Change<Sent, Found>,
): Promise<ServiceReply<Sent | Found>> {
  return usersOwn(Changes).send(change)
}
