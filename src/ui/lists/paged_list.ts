import { observable, observableRef, runInAction, when } from 'mobx'
import type { Key } from 'react'
import { present } from '../../models/record'
import { askPatiently, reasonOf, type ServiceFailure, type ServiceReply } from '../../net/service_reply'
import type { Lifetime } from '../../platform/lifetime'
import { PageState } from '../../platform/pages/page_state'
import { showToast } from '../dialogs/toast'
import { ScrollController } from './scroll_controller'

/** Where the rows come from. `Start` is where a page begins: an offset, a count, a version. */
export interface ListSource<Row, Reply, Start> {
  /** Asks for a page: the first one without a start, the others with what `read` gave. */
  ask: (start?: Start) => Promise<ServiceReply<Reply>>
  /** The rows of an answer, and where the next page starts; without `next` it is the last one. */
  read: (reply: Reply, start?: Start) => { rows: readonly (Row | null)[] | null; next?: Start }
  /** What tells a row from the others: each is shown once. Without it, all are shown. */
  keyOf?: (row: Row) => Key
  /** For a short list that is looked at while it changes: it does so wherever the reader is. */
  changesInPlace?: boolean
  /** For what does not scroll but turns. */
  isAtTop?: () => boolean
  /** Told of the new rows of each page. */
  onAdded?: (rows: readonly Row[]) => void
  /** For a list that tells of every failure. Others do so where somebody has pulled them and sees the older rows. */
  failureText?: (failure: ServiceFailure, hasRows: boolean) => string
}

interface OffsetPage {
  has_more?: number | null
  offset?: number | null
}

/** Where the next page starts, for services that answer with "has_more" and "offset". */
export function nextOffset(page: OffsetPage | null | undefined): number | undefined {
  return page?.has_more === 1 ? (page.offset ?? undefined) : undefined
}

/** For a list that says why no more rows come; where there are none, that stands in their place. */
export function whyNoMore(failure: ServiceFailure, hasRows: boolean): string {
  return hasRows ? reasonOf(failure) : ''
}

/** So many pages without a new row are passed over at once. */
const MOST_PASSED = 5

/** What a list shows while it has no rows. */
export type ListStandIn = 'loading' | 'offline' | 'refused' | 'empty'

/** Gives the row as it is now; null when it has gone. */
type RowChange<Row> = (row: Row) => Row | null

/** A page under way. */
interface Load<Row> {
  /** The user has asked for it, or for one whose place it took. */
  isAwaited: boolean
  /** What became of single rows since it was asked for: its answer does not know that. */
  changes: [Key, RowChange<Row>][]
  /** Of a first page that came while the reader was further down. */
  show?: () => void
}

/** A list that loads page by page, as long as its owner lives. `PagedListView` shows it. */
export class PagedList<Row, Reply = unknown, Start = number> {
  readonly scroll = new ScrollController()
  @observableRef accessor rows: readonly Row[] = []
  /** The answers with these rows, for what else they tell: a month's total, the user's own place. */
  @observableRef accessor answers: readonly Reply[] = []
  /** Why the latest load of the first page brought nothing. The rows are still those of the load before. */
  @observableRef accessor failure: ServiceFailure | null = null
  /** Until the list has its first answer. */
  @observable accessor isWaiting = true
  /** Why the latest load of a further page brought nothing. */
  @observableRef accessor nextFailure: ServiceFailure | null = null
  @observableRef accessor next: Start | undefined = undefined
  @observableRef accessor firstPage: Load<Row> | null = null
  @observableRef accessor nextPage: Load<Row> | null = null
  #held: Load<Row> | null = null

  constructor(
    readonly owner: Lifetime,
    readonly source: ListSource<Row, Reply, Start>,
  ) {
    this.scroll.listen(() => {
      if (this.#isAtTop) this.#held?.show?.()
    })
  }

  get keyOf(): ((row: Row) => Key) | undefined {
    return this.source.keyOf
  }

  get hasMore(): boolean {
    return this.next !== undefined
  }

  get isLoadingMore(): boolean {
    return this.nextPage !== null
  }

  get standIn(): ListStandIn | null {
    if (this.rows.length > 0) return null
    if (this.isWaiting || this.isLoadingMore) return 'loading'
    if (!this.failure) return 'empty'
    return this.failure.answered ? 'refused' : 'offline'
  }

  get #isAtTop(): boolean {
    return this.source.isAtTop?.() ?? this.scroll.offset <= 0
  }

  /**
   * Loads the first page; only the latest call counts. The rows before it stay until it is there and the reader is at
   * the top, or is taken there by `toTop`. `isAwaited`: the user has asked for it.
   */
  readonly load = ({ toTop = false, isAwaited = false } = {}): Promise<void> => {
    const { offset } = this.scroll
    return this.#loadPage('firstPage', undefined, isAwaited, (reply, load) => {
      this.isWaiting = false
      this.failure = reply.accepted ? null : reply
      if (!reply.accepted) return
      load.show = () =>
        runInAction(() => {
          this.#clear()
          this.#add(reply.record, load)
        })
      // Whoever has scrolled since is reading.
      const isTaken = toTop && this.scroll.offset === offset
      if (isTaken) this.scroll.scrollTo(0)
      if (isTaken || this.#isAtTop || this.rows.length === 0 || this.source.changesInPlace) load.show()
      else this.#held = load
    })
  }

  /** For a list that is pulled down. Done as soon as no first page is under way. */
  readonly refresh = async (): Promise<void> => {
    void this.load({ isAwaited: true })
    await when(() => this.firstPage === null)
  }

  /** Begins anew without rows: after a failure, or as the list of another keyword, month or filter. */
  readonly restart = (): void => {
    runInAction(() => {
      this.#clear()
      this.isWaiting = true
      void this.load()
    })
  }

  /** Loads the next page unless one is under way. `again`: waits for that one no longer. */
  readonly loadMore = async ({ again = false } = {}): Promise<void> => {
    if (this.nextPage && !again) return
    for (let page = 0; page < MOST_PASSED; page++) {
      const { next } = this
      if (next === undefined) return
      let isPassed = false
      await this.#loadPage('nextPage', next, false, (reply, load) => {
        const before = this.rows.length
        this.nextFailure = reply.accepted ? null : reply
        if (reply.accepted) this.#add(reply.record, load, next)
        // It may hold nothing new, and say that another one follows.
        isPassed = reply.accepted && this.rows.length === before && this.next !== next
      })
      if (!isPassed) return
    }
  }

  /** Changes a row, also in the answers that are under way. */
  readonly change = (key: Key, change: RowChange<Row>): void => {
    for (const load of [this.firstPage, this.nextPage, this.#held]) load?.changes.push([key, change])
    this.rows = this.#changed(this.rows, [[key, change]])
  }

  readonly remove = (key: Key): void => this.change(key, () => null)

  async #loadPage(
    page: 'firstPage' | 'nextPage',
    start: Start | undefined,
    isAwaited: boolean,
    take: (reply: ServiceReply<Reply>, load: Load<Row>) => void,
  ): Promise<void> {
    const load: Load<Row> = { isAwaited: isAwaited || !!this[page]?.isAwaited, changes: [] }
    this[page] = load
    const counts = () => this.owner.alive && this[page] === load
    const reply = await askPatiently(() => this.source.ask(start), counts)
    if (!counts()) return
    runInAction(() => {
      this[page] = null
      take(reply, load)
      if (!reply.accepted) this.#tell(reply, load.isAwaited)
    })
  }

  /** With the rows goes what was still to come for them. */
  #clear(): void {
    this.rows = []
    this.answers = []
    this.next = undefined
    this.nextPage = null
    this.nextFailure = null
    this.#held = null
  }

  /** A row that is there already is shown as the page tells it, in its old place. */
  #add(reply: Reply, { changes }: Load<Row>, start?: Start): void {
    const { keyOf } = this
    const page = this.source.read(reply, start)
    const rows = [...this.rows]
    const places = new Map(keyOf && rows.map((row, place) => [keyOf(row), place]))
    for (const row of this.#changed(present(page.rows) as Row[], changes)) {
      const place = (keyOf && places.get(keyOf(row))) ?? rows.length
      rows[place] = row
      if (keyOf) places.set(keyOf(row), place)
    }
    const added = rows.slice(this.rows.length)
    this.rows = rows
    this.answers = [...this.answers, reply]
    this.next = page.next
    if (added.length > 0) this.source.onAdded?.(added)
  }

  #changed(rows: readonly Row[], changes: Load<Row>['changes']): readonly Row[] {
    const { keyOf } = this
    return changes.reduce((before, [key, change]) => {
      if (!before.some(row => keyOf?.(row) === key)) return before
      const after = before.map(row => (keyOf?.(row) === key ? change(row) : row))
      return after.filter(row => row !== null)
    }, rows)
  }

  #tell(failure: ServiceFailure, isAwaited: boolean): void {
    if (!(this.owner instanceof PageState)) return
    const hasRows = this.rows.length > 0
    const text = this.source.failureText?.(failure, hasRows) || (isAwaited && hasRows && failure.text)
    showToast(text || null, this.owner.context)
  }
}
