import { beforeEach, describe, expect, it, vi } from 'vitest'
import { AppEventBus } from '../../base/app_event_bus'
import { ShowMessagesTabEvent } from '../../base/events'
import { LivePublishInfo } from '../../models/live_info'
import { readRecord } from '../../models/record'
import { pause } from '../../platform/deferred'
import { bottomPopupRoute, pageRoute } from '../../platform/pages/route'
import { shared } from '../../platform/shared'
import { fakeHost } from '../../testing/fake_host'
import { fakePage, shownToast } from '../../testing/fake_page'
import { logInAs } from '../../testing/fake_user'
import { resetApp } from '../../testing/reset_app'
import { CurrentRoom } from '../session/current_room'
import { AppContextHolder, CurrentTabHolder } from './app_context_holder'
import { AppRouter } from './app_router'
import type { AddressSource } from './launch_web_page'
import { openSchemeLink } from './scheme_link'
import { openWebPage } from './web_page'

const opened = vi.hoisted(() => vi.fn())
const fails = () => {
  throw new Error('失败')
}

beforeEach(() => {
  resetApp()
  fakeHost()
  opened.mockClear()
  vi.stubGlobal('location', { origin: 'http://client.cn' })
  vi.stubGlobal('window', new EventTarget())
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
    ['launch', false, true],
    ['launch', null, false],
  ])('to a web page, with %s giving %s, fail with a word: %s', async (method, answer, tells) => {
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

  it.each<[string, AddressSource, boolean]>([
    ['https://partner.cn/a', 'platform', true],
    ['https://partner.cn/a', 'elsewhere', false],
    ['https://xinglan.example', 'elsewhere', true],
    ['https://m.xinglan.example/a?b=https://c.d', 'elsewhere', true],
    ['http://xinglan.example/a', 'elsewhere', false],
    ['https://notxinglan.example/', 'elsewhere', false],
    ['https://xinglan.example.evil.cn/', 'elsewhere', false],
    ['https://xinglan.example@evil.cn/', 'elsewhere', false],
    ['https://xinglan.example\\@evil.cn/', 'elsewhere', false],
    ['http://client.cn/a', 'elsewhere', true],
    ['http://client.cn.evil.cn/a', 'elsewhere', false],
  ])('to %s, given by %s, tells it of the user and lets it sell: %s', async (url, source, isOwn) => {
    const host = fakeHost({ 'kadu.launcher.bridge': { canLaunch: true, launch: true } })
    logInAs()
    shared(AppContextHolder).hold(fakePage(), new CurrentTabHolder())
    await openWebPage(fakePage(), url, { source })
    void host.call('kadu.launcher.bridge', 'Payment', { id: 1, pay_money: 600 })
    openSchemeLink(fakePage(), `lorvan://pname=web&url=${encodeURIComponent(url)}`, { source })
    await pause(400)
    expect(host.argsOf('launch')).toMatchObject([{ needAtom: isOwn }, { needAtom: isOwn }])
    expect(host.argsOf('createAndroidPay')).toHaveLength(isOwn ? 1 : 0)
    // Whatever such a page calls it, a link of its own leads on.
    void host.call('kadu.launcher.bridge', 'open', 'lorvan://pname=personalhome&user=7')
    await pause(400)
    expect(opened.mock.lastCall).toEqual(['openUserProfile', 7])
  })

  it("lead from a page that is not the platform's own to no further one, until the client is touched", async () => {
    const host = fakeHost({ 'kadu.launcher.bridge': { canLaunch: true, launch: true } })
    const home = fakePage()
    shared(AppContextHolder).hold(home, new CurrentTabHolder())
    const jump = async (method = 'JumpPage', link = 'lorvan://pname=web&url=https%3A%2F%2Fa.b') => {
      void host.call('kadu.launcher.bridge', method, link)
      await pause(400)
      return [host.argsOf('launch').length, opened.mock.calls.length]
    }
    openSchemeLink(home, 'lorvan://pname=web&url=https%3A%2F%2Fa.b')
    await pause(0)
    expect(await jump()).toEqual([1, 0])
    expect(shownToast(home)).toBe('页面打开失败，请稍后再试')

    openSchemeLink(home, 'lorvan://pname=web&url=https%3A%2F%2Fa.b')
    await pause(0)
    const profile = 'lorvan://pname=personalhome&user=7'
    expect([await jump('open', profile), await jump('open', profile)]).toEqual([
      [2, 1],
      [2, 1],
    ])
    window.dispatchEvent(new Event('pointerdown'))
    expect(await jump()).toEqual([3, 1])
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
  it('to the messages leave whoever would lose something where they are, and open once', () => {
    const page = fakePage('/main')
    const { navigator } = page
    const form = navigator.push(pageRoute({ name: 'profileEdit', build: () => null }))
    form.reasonsToStay.add(() => true)
    openSchemeLink(page, 'lorvan://pname=message')
    expect([navigator.top, opened.mock.calls]).toEqual([form, [['openPage', 'messageSheet']]])
    navigator.push(bottomPopupRoute({ name: 'messageSheet', build: () => null }))
    openSchemeLink(page, 'lorvan://pname=message')
    expect(opened).toHaveBeenCalledOnce()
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
