import { describe, expect, it, vi } from 'vitest'
import { deferred } from '../deferred'
import { Navigator } from './navigator'
import { PageContext, PageState } from './page_state'
import { dialogRoute, pageRoute, type Route } from './route'

const place = () => {
  const navigator = new Navigator()
  return new PageContext(navigator, navigator.push(pageRoute({ build: () => null })))
}

class Page extends PageState {
  readonly log: string[] = []
  protected override start() {
    this.log.push('start')
  }
  load = this.latest(async (wait, name: string, answer: Promise<string>) => {
    this.log.push(`${name} ${await wait(answer)}`)
  })
  send = this.once(async (wait, answer: Promise<string>) => {
    this.log.push(await wait(answer))
  })
}

describe('actions of a page', () => {
  it('lets only the latest load through', async () => {
    const page = new Page(place())
    page.begin()
    const [first, second] = [deferred<string>(), deferred<string>()]
    const runs = [page.load('first', first.promise), page.load('second', second.promise)]
    second.resolve('answer')
    first.resolve('late answer')
    await Promise.all(runs)
    expect(page.log).toEqual(['start', 'second answer'])
  })

  it('runs a tap once, and lets go of its busy mark when the work fails', async () => {
    const page = new Page(place())
    page.begin()
    const answer = deferred<string>()
    const run = page.send(answer.promise)
    await page.send(Promise.resolve('second tap'))
    expect(page.send.busy).toBe(true)
    answer.reject(new Error('offline'))
    await expect(run).rejects.toThrow('offline')
    expect(page.send.busy).toBe(false)
    await page.send(Promise.resolve('next tap'))
    expect(page.log).toEqual(['start', 'next tap'])
  })

  it('ends a run whose page has gone, also when its request fails', async () => {
    const page = new Page(place())
    page.begin()
    const [good, bad] = [deferred<string>(), deferred<string>()]
    const runs = [page.send(good.promise), page.load('late', bad.promise)]
    page.end()
    good.resolve('too late')
    bad.reject(new Error('offline'))
    await Promise.all(runs)
    expect(page.log).toEqual(['start'])
  })
})

const build = () => null

describe('an answer that opens something', () => {
  it.each<[string, (page: PageContext) => unknown, boolean]>([
    ['finds the user where they asked', () => {}, true],
    ['not on another page', ({ navigator }) => navigator.push(pageRoute({ build })), false],
    ['nor on another part of the page', ({ route }) => (route.part = 'messages'), false],
    ['nor when the page has gone', ({ route }) => route.close(), false],
    ['but back from one', ({ navigator }) => navigator.push(pageRoute({ build })).close(), true],
  ])('%s', async (_, go, isThere) => {
    const page = place()
    const isStillHere = page.markPlace()
    go(page)
    expect(await isStillHere()).toBe(isThere)
  })

  it('waits while the user reads what came up by itself', async () => {
    const page = place()
    const isStillHere = page.markPlace()
    const reminder = page.openOver(dialogRoute({ build, comesByItself: true })) as Route
    const isThere = vi.fn()
    const asked = isStillHere().then(isThere)
    await Promise.resolve()
    expect(isThere).not.toHaveBeenCalled()
    reminder.close()
    await asked
    expect(isThere).toHaveBeenCalledWith(true)
  })
})

it.each([
  ['waits until nothing lies over it', false],
  ['waits no longer when it has gone', true],
])('what comes up by itself %s', async (_, hasGone) => {
  const page = place()
  const above = page.navigator.push(pageRoute({ build }))
  const shown = vi.fn()
  const asked = page.whenInFront().then(shown)
  await Promise.resolve()
  expect(shown).not.toHaveBeenCalled()
  if (hasGone) page.route.close()
  else above.close()
  await asked
  expect(shown).toHaveBeenCalledWith(!hasGone)
})

describe('the tree of states', () => {
  it('starts parents first and releases children first, latest taken first', () => {
    const log: string[] = []
    class Named extends PageState {
      constructor(
        parent: PageState | PageContext,
        readonly name: string,
      ) {
        super(parent)
      }
      protected override start() {
        log.push(`+${this.name}`)
        this.own(() => log.push(`-${this.name}.timer`))
      }
      protected override release() {
        log.push(`-${this.name}`)
      }
    }
    const parent = new Named(place(), 'room')
    const child = new Named(parent, 'chat')
    child.begin()
    parent.begin()
    parent.end()
    child.end()
    expect(log).toEqual(['+room', '+chat', '-chat', '-chat.timer', '-room', '-room.timer'])
  })

  it('stops timers with the state', () => {
    vi.useFakeTimers()
    const page = new Page(place())
    const [tick, stopped] = [vi.fn(), vi.fn()]
    page.begin()
    page.every(1000, tick)
    page.after(1500, stopped)()
    vi.advanceTimersByTime(2000)
    page.end()
    vi.advanceTimersByTime(5000)
    expect(tick).toHaveBeenCalledTimes(2)
    expect(stopped).not.toHaveBeenCalled()
    vi.useRealTimers()
  })
})
