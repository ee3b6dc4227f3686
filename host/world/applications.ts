import { Kept } from '../kept'
import { Refusal } from '../refusal'
import type { People } from './people'

/** By their numbers. Under the first two, of the test and the public platform, are those who have none. */
const guilds: Record<string, string> = {
  12: '',
  13: '',
  1001: '星海公会',
  1002: '晚风文化',
  2020: '木棉传媒',
}

/** The steps as clients know them. */
const [material, review] = ['1', '3']

type Application = Record<string, unknown> & { step?: string }

/** To become a broadcaster, as far as each has come. */
export class Applications {
  readonly #people: People
  readonly #kept = new Kept<Record<number, Application>>('applications', {})

  constructor(people: People) {
    this.#people = people
  }

  of(uid: number): Application {
    return this.#kept.value[uid] ?? {}
  }

  /** Takes what one step asks for. */
  submit(uid: number, step: string, fields: object): Application {
    const application = { ...this.of(uid), ...fields, uid: String(uid), step }
    const guild = String((fields as Application).guild_id ?? 13)
    if (!Object.hasOwn(guilds, guild)) throw new Refusal('公会不存在，请核对公会ID')
    this.#keep(uid, application)
    return application
  }

  isWaiting(uid: number): boolean {
    return this.of(uid).step === review && !this.#people.get(uid).zlevel
  }

  /** The platform has looked at it. Whoever is refused shows themselves anew. */
  decide(uid: number, accepted: boolean): void {
    if (accepted) this.#people.change(uid, { zlevel: 1 })
    else this.#keep(uid, { ...this.of(uid), step: material })
  }

  #keep(uid: number, application: Application): void {
    this.#kept.value = { ...this.#kept.value, [uid]: application }
  }
}
