/**
 * What a method or a service can be told to do instead of its work:
 * - `fail`: the host call fails
 * - `refuse`: a service refuses with a message (a method fails)
 * - `nothing`: the answer is null
 * - `nonsense`: the answer is no JSON object
 * - `late`: the work is done at once, but its answer comes after five seconds, or after as many milliseconds as are
 *   written behind it
 * - `lost`: the work is done, but its answer gets lost, and the call fails
 * - `stuck`: the call fails after five seconds, or those written behind it, and the work is done three seconds later
 */
export type FaultKind = 'fail' | 'refuse' | 'nothing' | 'nonsense' | 'late' | 'lost' | 'stuck'

/** How long after its failure a stuck call does its work. */
const stuckFor = 3000

const pause = (milliseconds: number) => new Promise(done => setTimeout(done, milliseconds))

interface Fault {
  kind: FaultKind
  delay: number
}

const kinds: readonly string[] = [
  'fail',
  'refuse',
  'nothing',
  'nonsense',
  'late',
  'lost',
  'stuck',
] satisfies FaultKind[]

export class Faults {
  #faults = new Map<string, Fault>()

  /** Takes "USER_INFO:late:800,loginByQQ:fail". */
  constructor(list = '') {
    for (const entry of list.split(',').filter(Boolean)) {
      const [name = '', kind = '', delay] = entry.split(':')
      this.set(name, kind as FaultKind, delay ? Number(delay) : undefined)
    }
  }

  /** `null` lets it work again. "*" means every service. */
  set(name: string, kind: FaultKind | null, delay = 5000): void {
    if (kind === null) this.#faults.delete(name)
    else if (kinds.includes(kind)) this.#faults.set(name, { kind, delay })
    else throw new Error(`No fault is called "${kind}". There are: ${kinds.join(', ')}`)
  }

  /** Does the work, or what it was told to do instead. `refuse` says how this kind of call refuses. */
  async run(name: string, work: () => unknown, refuse: (message: string) => unknown): Promise<unknown> {
    const fault = this.#faults.get(name) ?? (/^[A-Z]/.test(name) ? this.#faults.get('*') : undefined)
    const noNetwork = () => new Error('网络连接失败，请稍后再试')
    if (fault?.kind === 'fail') throw noNetwork()
    if (fault?.kind === 'refuse') return refuse('服务繁忙，请稍后再试')
    if (fault?.kind === 'nothing') return null
    if (fault?.kind === 'nonsense') return '<html>502 Bad Gateway</html>'
    if (fault?.kind === 'stuck') {
      await pause(fault.delay)
      // Nobody hears of a refusal any more.
      void pause(stuckFor)
        .then(work)
        .catch(() => {})
      throw noNetwork()
    }
    const answer = await work()
    if (fault?.kind === 'late') await pause(fault.delay)
    if (fault?.kind === 'lost') throw noNetwork()
    return answer
  }
}
