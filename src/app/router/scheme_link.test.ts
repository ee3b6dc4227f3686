import { beforeEach, describe, expect, it, vi } from 'vitest'
import { AppEventBus } from '../../base/app_event_bus'
import { ShowMessagesTabEvent } from '../../base/events'
import { LivePublishInfo } from '../../models/live_info'
import { readRecord } from '../../models/record'
import { pageRoute } from '../../platform/route'
import { shared } from '../../platform/shared'
import { fakeHost } from '../../testing/fake_host'
import { fakePage, shownToast } from '../../testing/fake_page'
import { resetApp } from '../../testing/reset_app'
import { CurrentRoom } from '../session/current_room'
import { AppRouter } from './app_router'
import { openSchemeLink } from './scheme_link'

const opened = vi.hoisted(() => vi.fn())
const fails = () => {
  throw new Error('失败')
}

beforeEach(() => {
  resetApp()
  fakeHost()
  opened.mockClear()
  for (const name of ['openUserProfile', 'openLiveRoom', 'openPage'] as const) {
    vi.spyOn(AppRouter, name).mockImplementation((_: unknown, ...values: unknown[]) =>
      opened(name, ...values),
    )
  }
})

describe('links', () => {
  it.each([
    ['lorvan://pname=personalhome&user=12', ['openUserProfile', 12]],
    ['kadu://pname=personalhome&user=12#top', ['openUserProfile', 12]],
    ['https://example.com/go?pname=personalhome&user=12', ['openUserProfile', 12]],
    [
      'lorvan://pname=open_live&live=a1&user=7&from=push',
      ['openLiveRoom', 'a1', 'push', { hostUid: 7, openEndedRoom: true }],
    ],
    ['lorvan://pname=invite_activity&live=9', ['openPage', 'bindAnchor', { anchorId: 9 }]],
  ])('%s opens its page', (link, page) => {
    openSchemeLink(fakePage(), link)
    expect(opened.mock.calls).toEqual([page])
  })

  it('shows one activity at a time', () => {
    const context = fakePage()
    const before = context.navigator.push(pageRoute({ name: 'bindAnchor', build: () => null }))
    openSchemeLink(context, 'lorvan://pname=invite_activity&live=9')
    expect([context.navigator.stack.includes(before), opened.mock.calls.length]).toEqual([false, 1])
  })

  it.each([
    null,
    '',
    'no link at all',
    'kadu://pname=personalhome&user=0',
    'lorvan://?pname=personalhome&user=12',
    'lorvan://pname=elsewhere',
    'lorvan://pname=personalhome',
    'lorvan://pname=open_live&live=9',
    'lorvan://pname=open_live&live=9&user=0x7',
    'lorvan://pname=invite_activity&live=99999999999999999999',
  ])('%s opens nothing', link => {
    openSchemeLink(fakePage(), link)
    expect(opened).not.toHaveBeenCalled()
  })

  it.each([
    ['canLaunch', null, true],
    ['canLaunch', fails, true],
    ['launch', null, true],
    ['launch', true, false],
  ])('to a web page, with %s giving %s, are never silent: a word %s', async (method, answer, tells) => {
    fakeHost({ 'kadu.launcher.bridge': { canLaunch: true, launch: true, [method]: answer } })
    const page = fakePage()
    openSchemeLink(page, 'lorvan://pname=web&url=https%3A%2F%2Fa.b')
    await new Promise(done => setTimeout(done))
    expect(shownToast(page)).toBe(tells ? '页面打开失败，请稍后再试' : undefined)
  })

  it('to a web page open nothing for those who have gone on before the host answers', async () => {
    const host = fakeHost({ 'kadu.launcher.bridge': { canLaunch: true, launch: true } })
    const page = fakePage()
    page.navigator.push(pageRoute({ build: () => null }))
    openSchemeLink(page, 'https://a.b?pname=web&url=https%3A%2F%2Fa.b')
    page.route.close()
    await new Promise(done => setTimeout(done))
    expect([host.argsOf('canLaunch').length, host.argsOf('launch').length]).toEqual([1, 0])
  })

  it('to the messages closes what lies above the home page', async () => {
    const page = fakePage('/main')
    page.navigator.push(pageRoute({ name: 'profile', build: () => null }))
    const shown = vi.fn()
    AppEventBus.on(ShowMessagesTabEvent, shown)
    openSchemeLink(page, 'lorvan://pname=message')
    await Promise.resolve()
    expect(page.navigator.stack.map(route => route.name)).toEqual(['/main'])
    expect(shown).toHaveBeenCalledOnce()
  })
  it('to the messages leave whoever is live in the room', () => {
    const page = fakePage('/main')
    page.navigator.push(pageRoute({ name: 'broadcast', build: () => null }))
    shared(CurrentRoom).broadcastRoom = readRecord(LivePublishInfo, { id: 'live7' })
    openSchemeLink(page, 'lorvan://pname=message')
    expect([page.navigator.top?.name, opened.mock.calls]).toEqual([
      'broadcast',
      [['openPage', 'messageSheet']],
    ])
  })
})
