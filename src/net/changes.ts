import { pauseForNetwork } from '../platform/host/connectivity'
import { UsersOwn, usersOwn } from '../platform/shared'
import { askUntilHeard, type ServiceFailure, type ServiceReply, UNTIL_HEARD } from './service_reply'

/** Something that the user changes on the platform. */
export interface Change<Sent, Found> {
  /** What it changes, as "follow 2005": changes of one thing go out one after the other. */
  about: string
  send: () => Promise<ServiceReply<Sent>>
  /** Asks how it is now, for an answer that got lost. */
  ask?: () => Promise<ServiceReply<Found>>
  /** Whether the platform has what was sent. */
  isDone?: (found: Found) => boolean
  /**
   * Brings the client to what the platform has, also when that is heard after the change was told as failed. What came
   * of it is told by the page that has waited for the reply.
   */
  onDone?: (record: Sent | Found) => void
}

/** There is nobody left to tell. */
const GONE: ServiceFailure = { accepted: false, answered: true, code: -1, message: '', text: '' }

/** The changes of one user. What is still to be sent when the session ends is dropped, and nobody hears of the rest. */
export class Changes extends UsersOwn {
  /** The latest change of each thing. */
  readonly #latest = new Map<string, Promise<unknown>>()

  /** Ask for it before the first step of a change that has several: the next user's are others. */
  send<Sent, Found = never>(change: Change<Sent, Found>): Promise<ServiceReply<Sent | Found>> {
    // One that broke does not keep the others back.
    const before = this.#latest.get(change.about)?.catch(() => {})
    const isLatest = () => this.#latest.get(change.about) === sent
    const sent = Promise.resolve(before).then(() => this.#send(change, isLatest))
    this.#latest.set(change.about, sent)
    return sent
  }

  async #send<Sent, Found>(
    { send, ask, isDone = () => false, onDone }: Change<Sent, Found>,
    isLatest: () => boolean,
  ): Promise<ServiceReply<Sent | Found>> {
    if (!this.alive) return GONE
    const reply: ServiceReply<Sent | Found> = await send()
    const isLost = !reply.accepted && !reply.answered
    const found = isLost && this.alive && ask ? await ask() : null
    if (!this.alive) return GONE
    const outcome = found?.accepted && isDone(found.record) ? found : reply
    if (outcome.accepted) onDone?.(outcome.record)
    else if (found && !found.accepted && ask && onDone) {
      const seek = this.latest(async wait => {
        await wait(pauseForNetwork(UNTIL_HEARD.rest))
        const late = await askUntilHeard(wait, ask)
        if (late.accepted && isLatest() && isDone(late.record)) onDone(late.record)
      })
      void seek()
    }
    return outcome
  }
}

/**
 * Sends a change that is neither a payment nor a letter. A refusal is for the caller to tell. When the answer gets lost,
 * the platform is asked whether it was done; where it does not say it counts as failed, and is asked for again until
 * somebody knows.
 */
export function sendChange<Sent, Found = never>(
  change: Change<Sent, Found>,
): Promise<ServiceReply<Sent | Found>> {
  return usersOwn(Changes).send(change)
}
