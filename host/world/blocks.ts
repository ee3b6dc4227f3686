import { Kept } from '../kept'
import { dealer, recluse } from './viewers'

/** "blacklist": the first has blocked the second, "blacked": the other way round. */
type BlockState = 'null' | 'blacklist' | 'blacked' | 'mutual'

/** Who does not want to hear of whom. */
export class Blocks {
  readonly #pairs = new Kept<[uid: number, other: number][]>('blocks', [[1001, dealer]])

  /** The newest first. */
  of(uid: number): number[] {
    const pairs = this.#pairs.value.filter(([one]) => one === uid)
    return pairs.map(([, other]) => other).reverse()
  }

  has(uid: number, other: number): boolean {
    return uid === recluse || this.#pairs.value.some(([one, two]) => one === uid && two === other)
  }

  state(uid: number, other: number): BlockState {
    const blocked = this.has(other, uid)
    if (this.has(uid, other)) return blocked ? 'mutual' : 'blacklist'
    return blocked ? 'blacked' : 'null'
  }

  add(uid: number, other: number): void {
    if (!this.has(uid, other)) this.#pairs.value = [...this.#pairs.value, [uid, other]]
  }

  remove(uid: number, other: number): void {
    this.#pairs.value = this.#pairs.value.filter(([one, two]) => one !== uid || two !== other)
  }
}
