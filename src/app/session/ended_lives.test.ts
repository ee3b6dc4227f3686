import { beforeEach, expect, it } from 'vitest'
import { AppEventBus } from '../../base/app_event_bus'
import { LiveEndedEvent } from '../../base/events'
import type { ServiceReply } from '../../net/service_reply'
import { type Deferred, deferred } from '../../platform/deferred'
import { PageState } from '../../platform/pages/page_state'
import { fakePage, startState } from '../../testing/fake_page'
import { resetApp } from '../../testing/reset_app'
import { PagedList } from '../../ui/lists/paged_list'
import { forgetEndedLives } from './ended_lives'

interface Row {
  id: number
  live: string
}

class People extends PageState {
  asked: Deferred<ServiceReply<Row[]>>[] = []
  readonly list = new PagedList<Row, Row[]>(this, {
    ask: () => {
      const answer = deferred<ServiceReply<Row[]>>()
      this.asked.push(answer)
      return answer.promise
    },
    read: rows => ({ rows }),
    keyOf: ({ id }) => id,
  })

  protected override start(): void {
    forgetEndedLives(
      this.list,
      ({ live }) => live,
      row => ({ ...row, live: '' }),
    )
  }

  /** The lives of 1 and 2, as a new answer has them. */
  async load(...lives: [string, string]): Promise<void> {
    void this.list.load()
    this.answer(...lives)
    await settled()
  }

  answer(...lives: [string, string]): void {
    const record = lives.map((live, place) => ({ id: place + 1, live }))
    this.asked.at(-1)?.resolve({ accepted: true, record })
  }

  get lives(): string[] {
    return this.list.rows.map(({ live }) => live)
  }
}

const settled = () => new Promise(done => setTimeout(done))

beforeEach(resetApp)

it('shows nobody in a live that is over, until a newer answer or another live says otherwise', async () => {
  const people = startState(new People(fakePage()))
  await people.load('a', 'b')
  void people.list.load()
  AppEventBus.fire(new LiveEndedEvent(1, 'a'))
  AppEventBus.fire(new LiveEndedEvent(2, 'older'))
  await settled()
  expect(people.lives).toEqual(['', 'b'])
  people.answer('a', 'b')
  await settled()
  expect(people.lives).toEqual(['', 'b'])
  await people.load('a', 'b')
  expect(people.lives).toEqual(['a', 'b'])
  void people.list.load()
  AppEventBus.fire(new LiveEndedEvent(1, 'a'))
  AppEventBus.fire(new LiveEndedEvent(2, null))
  await settled()
  people.answer('new', 'b')
  await settled()
  expect(people.lives).toEqual(['new', ''])
  people.end()
})
