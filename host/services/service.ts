import type { Fields } from '../fields'
import type { Host } from '../host'
import { sessionExpired } from '../refusal'
import type { User } from '../world/user'

type Answer = Record<string, unknown>

/** One request of the client to a service. */
export class ServiceRequest {
  constructor(
    readonly host: Host,
    readonly params: Fields,
  ) {}

  get world() {
    return this.host.world
  }

  /** Who asks. Refuses when nobody is logged in: a service that reads this needs a session. */
  get me(): User {
    const user = this.world.people.find(this.host.session.uid)
    if (!user) throw sessionExpired()
    return user
  }
}

interface Service {
  method: 'get' | 'post'
  /** What it gives beside "dm_error" 0. Refuses with a `Refusal`. */
  answer(request: ServiceRequest): Answer | undefined
}

export type Services = Record<string, Service>

export const get = (answer: Service['answer']): Service => ({ method: 'get', answer })
export const post = (answer: Service['answer']): Service => ({ method: 'post', answer })
