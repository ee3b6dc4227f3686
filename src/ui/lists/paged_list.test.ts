import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import type { ServiceFailure, ServiceReply } from '../../net/service_reply'
import { type Deferred, deferred } from '../../platform/deferred'
import { PageState } from '../../platform/pages/page_state'
import { fakePage, shownToast, startState } from '../../testing/fake_page'
import { resetApp } from '../../testing/reset_app'
import { type ListSource, PagedList } from './paged_list'

interface Row {
  id: number
  followed?: boolean
}
type Reply = { rows: (Row | null)[]; next?: number }

class Owner extends PageState {}

let owner: Owner
let list: PagedList<Row, Reply>
/** The requests under way, by where their page starts; the latest of each. */
let asked: { start: number; answer: Deferred<ServiceReply<Reply>> }[]

const make = (more: Partial<ListSource<Row, Reply, number>> = {}) =>
  new PagedList<Row, Reply>(owner, {
    ask: (start = 0) => {
      const answer = deferred<ServiceReply<Reply>>()
      asked.push({ start, answer })
      return answer.promise
    },
    read: reply => reply,
    keyOf: row => row.id,
    ...more,
  })
const rowsOf = (...ids: number[]): Row[] => ids.map(id => ({ id }))
const pass = (milliseconds = 0) => vi.advanceTimersByTimeAsync(milliseconds)
const answer = async (place: number, reply: Reply | ServiceFailure) => {
  asked.at(place)?.answer.resolve('rows' in reply ? { accepted: true, record: reply } : reply)
  await pass()
}
const failure = (more: Partial<ServiceFailure> = {}): ServiceFailure => ({
  ...{ accepted: false, answered: false, code: -1, message: '', text: '网络请求失败' },
  ...more,
})
const refusal = failure({ answered: true, code: 7, message: '服务繁忙', text: '服务繁忙' })
/** Nobody answers, however often one asks. */
const failAll = async () => {
  for (let tries = 0; tries < 3; tries++) {
    await answer(-1, failure())
    await pass(500)
  }
}
const ids = () => list.rows.map(({ id }) => id)
/** As if the reader was this far from the top. */
const scrollTo = (scrollTop: number) => {
  const element = Object.assign(new EventTarget(), { scrollTop, scrollTo: vi.fn() })
  list.scroll.attach(element as unknown as HTMLElement)
  element.dispatchEvent(new Event('scroll'))
}

beforeEach(async () => {
  vi.useFakeTimers()
  resetApp()
  asked = []
  owner = startState(new Owner(fakePage()))
  list = make()
  void list.load()
  await answer(0, { rows: rowsOf(1, 2, 3), next: 3 })
})

afterEach(() => {
  owner.end()
  vi.useRealTimers()
})

it('goes on page by page, once at a time, shows no row twice and ends with the last page', async () => {
  void list.loadMore()
  void list.loadMore()
  await answer(-1, { rows: [{ id: 3, followed: true }, null, { id: 4 }], next: 6 })
  expect(list.rows).toEqual([{ id: 1 }, { id: 2 }, { id: 3, followed: true }, { id: 4 }])
  void list.loadMore()
  await answer(-1, { rows: [] })
  void list.loadMore()
  expect([ids(), asked.map(({ start }) => start)]).toEqual([
    [1, 2, 3, 4],
    [0, 3, 6],
  ])
  expect(list.answers).toHaveLength(3)
})

describe('a next page that hangs', () => {
  it.each([
    ['another list', () => list.restart()],
    ['the same list anew', () => void list.load()],
  ])('does not hold up %s, and comes too late for it', async (_, begin) => {
    void list.loadMore()
    begin()
    await answer(2, { rows: rowsOf(7, 8), next: 2 })
    expect([ids(), list.isLoadingMore]).toEqual([[7, 8], false])
    void list.loadMore()
    await answer(1, { rows: rowsOf(4), next: 9 })
    expect([ids(), list.isLoadingMore]).toEqual([[7, 8], true])
    await answer(3, { rows: rowsOf(9) })
    expect([ids(), asked[3]?.start]).toEqual([[7, 8, 9], 2])
  })

  it('can be asked for again', async () => {
    void list.loadMore()
    void list.loadMore({ again: true })
    await answer(2, { rows: rowsOf(4) })
    await answer(1, { rows: rowsOf(5) })
    expect(ids()).toEqual([1, 2, 3, 4])
  })
})

it('keeps what became of rows while pages were under way', async () => {
  void list.loadMore()
  list.change(2, row => ({ ...row, followed: true }))
  list.remove(5)
  await answer(-1, { rows: rowsOf(4, 5), next: 5 })
  expect(list.rows).toEqual([{ id: 1 }, { id: 2, followed: true }, { id: 3 }, { id: 4 }])
  void list.load()
  list.remove(1)
  list.change(2, row => ({ ...row, followed: false }))
  await answer(-1, { rows: rowsOf(1, 2) })
  expect(list.rows).toEqual([{ id: 2, followed: false }])
})

describe('a new first page', () => {
  it('waits for a reader who is further down, while the old list goes on', async () => {
    void list.load()
    scrollTo(300)
    await answer(-1, { rows: rowsOf(7, 8) })
    void list.loadMore()
    await answer(-1, { rows: rowsOf(4) })
    expect(ids()).toEqual([1, 2, 3, 4])
    list.remove(7)
    scrollTo(0)
    expect(ids()).toEqual([8])
  })

  it('goes with the old list when another one begins', async () => {
    scrollTo(300)
    void list.load()
    await answer(-1, { rows: rowsOf(7) })
    list.restart()
    await answer(-1, { rows: rowsOf(8) })
    expect(ids()).toEqual([8])
    scrollTo(0)
    expect(ids()).toEqual([8])
  })

  it('takes the reader to the top where it is asked to, unless they have scrolled meanwhile', async () => {
    scrollTo(300)
    void list.load({ toTop: true })
    scrollTo(500)
    await answer(-1, { rows: rowsOf(7) })
    expect(list.scroll.element?.scrollTo).not.toHaveBeenCalled()
    void list.load({ toTop: true })
    await answer(-1, { rows: rowsOf(8) })
    expect(ids()).toEqual([8])
    expect(list.scroll.element?.scrollTo).toHaveBeenCalledWith(expect.objectContaining({ top: 0 }))
  })

  it('is that of the latest load, whose end also ends a pull', async () => {
    const pulled = vi.fn()
    void list.refresh().then(pulled)
    void list.load()
    await answer(1, { rows: rowsOf(7) })
    expect([ids(), pulled.mock.calls.length]).toEqual([[1, 2, 3], 0])
    await answer(2, { rows: rowsOf(8) })
    expect([ids(), pulled.mock.calls.length]).toEqual([[8], 1])
  })
})

describe('failures', () => {
  it('are told to whoever has pulled, and the rows stay', async () => {
    void list.load()
    await failAll()
    void list.loadMore()
    await answer(-1, refusal)
    expect([shownToast(owner.context), list.isLoadingMore]).toEqual([undefined, false])
    void list.refresh()
    // By itself, in the place of the one that was pulled for.
    void list.load()
    await failAll()
    expect([shownToast(owner.context), ids()]).toEqual(['网络请求失败', [1, 2, 3]])
  })

  it.each([
    ['offline', failAll],
    ['refused', () => answer(-1, refusal)],
    ['empty', () => answer(-1, { rows: [null] })],
  ])('and what else leaves a list without rows has its own view: %s', async (standIn, end) => {
    list.restart()
    expect(list.standIn).toBe('loading')
    await end()
    expect([list.standIn, shownToast(owner.context)]).toEqual([standIn, undefined])
    list.restart()
    expect(list.standIn).toBe('loading')
    await answer(-1, { rows: rowsOf(1) })
    expect(list.standIn).toBeNull()
  })
})

it('passes over pages without a new row, but not for ever', async () => {
  void list.loadMore()
  await answer(-1, { rows: rowsOf(1), next: 20 })
  await answer(-1, { rows: [], next: 30 })
  await answer(-1, { rows: rowsOf(9), next: 40 })
  expect([ids().at(-1), list.isLoadingMore]).toEqual([9, false])
  const before = asked.length
  void list.loadMore()
  for (let page = 0; page < 9; page++) await answer(-1, { rows: [], next: 50 + page })
  expect([asked.length - before, list.isLoadingMore, list.hasMore]).toEqual([5, false, true])
})

it('takes nothing in when its page has gone', async () => {
  void list.loadMore()
  owner.end()
  await answer(-1, { rows: rowsOf(4) })
  expect(ids()).toEqual([1, 2, 3])
})
