import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { OneKeyLoginManager, PreLoginStatus } from '../app/session/one_key_login_manager'
import { deferred } from '../platform/deferred'
import { shared } from '../platform/shared'
import { type FakeHost, fakeHost, fakeServices } from '../testing/fake_host'
import { fakePage, shownToast, startState } from '../testing/fake_page'
import { resetApp } from '../testing/reset_app'
import { LoadingOverlay } from '../ui/dialogs/loading_overlay'
import { LoginBasePageState } from './login_base_page_state'

let manager: OneKeyLoginManager
const authorised = { code: 6000, message: 'token' }
const login = { dm_error: 0, uid: 1001, session: 's' }
const services = {
  USER_ACCOUNT_PHONEOAUTH: login,
  USER_ACCOUNT_CODELOGIN: login,
  USER_INFO: { dm_error: 0, user: { id: 1001 } },
}
const fails = () => {
  throw new Error('失败')
}

let host: FakeHost
let page: LoginBasePageState

async function open({ agreed = true, platform = 'android' as 'android' | 'ios', kit = {} } = {}) {
  host = fakeHost(
    {
      ...fakeServices(services),
      jverify: {
        checkVerifyEnable: { result: true },
        preLogin: { code: 7000, phone: '138****1001', operator: 'CU' },
        loginAuth: authorised,
        ...kit,
      },
    },
    { platform },
  )
  page = startState(new LoginBasePageState(fakePage('/login')))
  if (agreed) page.controller.agreed = true
  await vi.advanceTimersByTimeAsync(0)
}

const toast = () => shownToast(page.context)
const routes = () => page.context.navigator.stack.map(route => route.name)

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('window', new EventTarget())
  resetApp()
  manager = shared(OneKeyLoginManager)
  manager.status = PreLoginStatus.preInit
})
afterEach(() => {
  page.end()
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

describe('what the page offers', () => {
  it('begins agreed on iOS only, and starts nothing without it', async () => {
    await open({ platform: 'ios', agreed: false })
    expect(page.controller.agreed).toBe(true)
    page.end()
    await open({ agreed: false })
    for (const type of ['phone', 'jverify', 'wx', 'qq', 'apple'] as const) page.startLogin(type)
    expect(toast()).toBe('请先同意隐私协议')
    expect(page.pageType).toBe('main')
    expect(host.argsOf('loginAuth')).toEqual([])
    expect(page.logins.jverify.busy).toBe(false)
  })

  it('asks again for what the host failed to tell, until that counts as missing', async () => {
    const ways = () => page.controller.otherWays
    await open({ platform: 'ios' })
    expect([ways(), page.controller.hasOtherWays]).toEqual([{ apple: null, qq: null, wechat: null }, true])
    const channel = { installedQQ: fails, installedWeixin: { installed: true }, kShowAppleLogin: { show: 1 } }
    host.answer({ 'kadu.login.bridge': channel })
    await vi.advanceTimersByTimeAsync(2000)
    expect(ways()).toEqual({ apple: false, qq: null, wechat: true })
    await vi.advanceTimersByTimeAsync(2000)
    expect(ways()).toEqual({ apple: false, qq: false, wechat: true })
    expect(host.toasts()).toHaveLength(1)
  })

  it.each([PreLoginStatus.preLoginfailed, PreLoginStatus.verifyDisable])(
    'turns to the one-key layout when the number comes after %s, and stays there',
    async status => {
      await open()
      expect(page.controller.ownNumber).toBeNull()
      manager.status = status
      window.dispatchEvent(new Event('online'))
      await vi.advanceTimersByTimeAsync(0)
      const number = { phone: '138****1001', operator: 'CU', agreementTitle: '联通统⼀认证服务条款' }
      expect(page.controller.ownNumber).toEqual(number)
      host.answer({ jverify: { preLogin: { code: 7001 } } })
      await manager.preLogin()
      expect(page.controller.ownNumber).toEqual(number)
    },
  )
})

it('fades to the phone panel and back, whatever is tapped meanwhile', async () => {
  await open()
  page.startLogin('phone')
  page.startLogin('phone')
  expect([page.pageType, page.panelVisible]).toEqual(['switchToPhone', false])
  vi.advanceTimersByTime(100)
  expect([page.pageType, page.panelVisible]).toEqual(['phone', true])
  page.showPanel()
  page.showPanel()
  vi.advanceTimersByTime(200)
  expect([page.pageType, page.panelVisible]).toEqual(['main', true])
})

it('takes a back key from the phone panel to the main one, and no further', async () => {
  await open()
  page.startLogin('phone')
  vi.advanceTimersByTime(100)
  for (let times = 0; times < 2; times++) {
    expect(page.context.navigator.back()).toBe(true)
    vi.advanceTimersByTime(200)
    expect([page.pageType, page.panelVisible]).toEqual(['main', true])
  }
})

describe('the one-key login', () => {
  it('goes home, once for two taps', async () => {
    await open()
    page.startLogin('jverify')
    page.startLogin('jverify')
    expect(shared(LoadingOverlay).showing).toBe(true)
    await vi.advanceTimersByTimeAsync(0)
    expect(host.argsOf('loginAuth')).toHaveLength(1)
    expect(shared(LoadingOverlay).showing).toBe(false)
    expect(routes()).toEqual(['/main'])
  })

  it.each([
    ['no code', {}, '一键登录授权失败'],
    ['no answer', null, '一键登录授权失败'],
    ['a failing call', fails, '一键登录授权失败'],
    ['an unstable network', { code: 2005 }, '您的网络不稳定，请稍后再试～'],
    ['a number still on its way', { code: 7002 }, '正在预取号，请稍后...'],
  ])('says what %s means, and lives again', async (_, loginAuth, message) => {
    await open({ kit: { loginAuth } })
    page.startLogin('jverify')
    await vi.advanceTimersByTimeAsync(0)
    expect(toast()).toBe(message)
    expect(page.logins.jverify.busy).toBe(false)
    expect(shared(LoadingOverlay).showing).toBe(false)
    expect(routes()).toEqual(['/login'])
  })

  it('fetches an expired number anew and goes on by itself, but not for ever', async () => {
    const answers = [{ code: 6006 }, authorised, { code: 6005 }, { code: 6005 }, authorised]
    const kit = { loginAuth: () => answers.shift() }
    await open({ kit })
    page.startLogin('jverify')
    await vi.advanceTimersByTimeAsync(0)
    expect(routes()).toEqual(['/main'])
    page.end()

    await open({ kit })
    page.startLogin('jverify')
    await vi.advanceTimersByTimeAsync(0)
    expect(host.argsOf('loginAuth')).toHaveLength(2)
    expect(toast()).toBe('一键登录预取号失败')
    expect(page.logins.jverify.busy).toBe(false)
  })

  it('lives again when the profile is refused', async () => {
    await open()
    host.answer(fakeServices({ ...services, USER_INFO: { dm_error: 5 } }))
    page.startLogin('jverify')
    await vi.advanceTimersByTimeAsync(0)
    expect(page.logins.jverify.busy).toBe(false)
    expect(routes()).toEqual(['/login'])
  })
})

const waysWithPatience = ['jverify', 'wx', 'apple'] as const

it.each(waysWithPatience)('waits ten seconds for %s, and takes its late answer', async type => {
  const answer = deferred<unknown>()
  const agreement = deferred<unknown>()
  await open({ kit: { loginAuth: () => agreement.promise } })
  const late = () => answer.promise
  host.answer(fakeServices({ ...services, USER_ACCOUNT_PHONEOAUTH: late, USER_ACCOUNT_CODELOGIN: late }))
  host.answer({
    'kadu.login.bridge': {
      loginByWechat: { code: 'code' },
      appleLoginCallMethod: () => agreement.promise,
    },
  })
  page.startLogin(type)
  if (type !== 'wx') {
    // Whoever reads what the host shows holds up nothing, and begins no second login.
    await vi.advanceTimersByTimeAsync(30_000)
    expect([page.logins[type].busy, shared(LoadingOverlay).showing, toast()]).toEqual([
      true,
      false,
      undefined,
    ])
    agreement.resolve({ ...authorised, authorizationCode: 'code' })
    await vi.advanceTimersByTimeAsync(0)
  }
  await vi.advanceTimersByTimeAsync(9999)
  expect([page.logins[type].busy, shared(LoadingOverlay).showing]).toEqual([true, type === 'apple'])
  await vi.advanceTimersByTimeAsync(1)
  expect(page.logins[type].busy).toBe(false)
  expect(toast()).toBe('登录等待超时，请重试或换一种方式登录')
  expect(shared(LoadingOverlay).showing).toBe(false)
  answer.resolve(login)
  await vi.advanceTimersByTimeAsync(0)
  expect(routes()).toEqual(['/main'])
})
