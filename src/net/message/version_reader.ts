import { observable, observableRef, runInAction, when } from 'mobx'
import { present } from '../../models/record'
import type { Action, Lifetime } from '../../platform/lifetime'
import type { PageContext } from '../../platform/pages/page_state'
import { askPatiently, type ServiceFailure, type ServiceReply } from '../service_reply'

interface VersionPage {
  nextVersionId: bigint
  hasMore: number | null
}

interface VersionSource<Row, Page> {
  /** Backwards from 0 is the newest page. */
  ask: (version: bigint, backward: boolean, context?: PageContext) => Promise<ServiceReply<Page>>
  rowsOf: (page: Page) => readonly (Row | null)[] | null
  /** Gets the rows of each page. Some may be there already, and some tell that they have been deleted. */
  take: (rows: Row[]) => void
}

/**
 * Reads what the service keeps with versions: the newest page first, then what is older and what has come since. Each
 * direction goes on from its own place, so that nothing is passed over.
 */
export class VersionReader<Row, Page extends VersionPage> {
  /** Until the newest page is there, or has failed to come. */
  @observable accessor isWaiting = true
  /** Why the latest load has not brought all that there is. */
  @observableRef accessor failure: ServiceFailure | null = null
  @observable accessor hasOlder = false
  /** What is below this version is not known yet; 0 before the first page. */
  @observable accessor oldest = 0n
  /** What is above this one is asked for next; 0 as before. */
  newest = 0n
  readonly loadOlder: Action<[context?: PageContext]>
  readonly #loadNew: Action<[]>
  #isWanted = false
  /** The page that wants it, if one does. */
  #context: PageContext | undefined

  constructor(
    readonly owner: Lifetime,
    readonly source: VersionSource<Row, Page>,
  ) {
    this.#loadNew = owner.once(async wait => {
      while (this.#isWanted) {
        this.#isWanted = false
        const isFirst = this.newest === 0n
        const reply = await wait(this.#ask(this.newest, isFirst, this.#context))
        runInAction(() => {
          this.isWaiting = false
          this.failure = reply.accepted ? null : reply
          if (!reply.accepted) return
          if (isFirst) this.#takeFirst(reply.record)
          else this.#takeNew(reply.record)
        })
      }
    })
    this.loadOlder = owner.once(async (wait, context?: PageContext) => {
      if (!this.hasOlder) return
      const reply = await wait(this.#ask(this.oldest, true, context))
      if (reply.accepted) runInAction(() => this.#takeOlder(reply.record))
    })
  }

  /**
   * Brings the newest page, and from then on what is new. A call while it loads makes it look once more: what came
   * meanwhile may not be in the answer.
   */
  readonly load = async (context?: PageContext): Promise<void> => {
    this.#isWanted = true
    this.#context = context
    if (this.failure) {
      this.failure = null
      this.isWaiting = true
    }
    while (this.#isWanted && this.owner.alive) {
      void this.#loadNew()
      await when(() => !this.#loadNew.busy)
    }
  }

  #ask(version: bigint, backward: boolean, context?: PageContext): Promise<ServiceReply<Page>> {
    return askPatiently(
      () => this.source.ask(version, backward, context),
      () => this.owner.alive,
    )
  }

  /** What is new is asked for from the place where older rows go on, too: those of this page may come again. */
  #takeFirst(page: Page): void {
    this.#takeOlder(page)
    this.newest = page.nextVersionId
  }

  #takeNew(page: Page): void {
    const { nextVersionId, hasMore } = page
    const rows = present(this.source.rowsOf(page)) as Row[]
    this.source.take(rows)
    if (nextVersionId === 0n || nextVersionId === this.newest) return
    this.newest = nextVersionId
    if (hasMore === 1 && rows.length > 0) this.#isWanted = true
  }

  #takeOlder(page: Page): void {
    const { nextVersionId } = page
    const all = this.source.rowsOf(page) ?? []
    this.source.take(present(all) as Row[])
    // A service that names no other place to go on from would begin anew. Only a page without rows is surely the last.
    const hasMoved = nextVersionId !== 0n && nextVersionId !== this.oldest
    this.hasOlder = all.length > 0 && hasMoved
    this.oldest = nextVersionId
  }
}
