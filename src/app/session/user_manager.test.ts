import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { AppEventBus } from '../../base/app_event_bus'
import { UserLoginEvent } from '../../base/events'
import { deferred } from '../../platform/deferred'
import { shared } from '../../platform/shared'
import { settingsStore } from '../../platform/storage/settings_store'
import { type FakeHost, fakeHost, fakeServices } from '../../testing/fake_host'
import { fakePage } from '../../testing/fake_page'
import { fakeUser, logInAs } from '../../testing/fake_user'
import { resetApp } from '../../testing/reset_app'
import { LoadingOverlay } from '../../ui/dialogs/loading_overlay'
import { UserManager } from './user_manager'

let user: UserManager
const fails = () => {
  throw new Error('网络连接失败')
}

let host: FakeHost

beforeEach(() => {
  resetApp()
  user = shared(UserManager)
  host = fakeHost()
})
afterEach(() => vi.useRealTimers())

describe('the stored user', () => {
  it('comes back after a restart as the server sent it', async () => {
    logInAs(fakeUser({ not_known_yet: { a: 1 } }))
    await user.saveUser()
    user.currentUser = null
    const told = vi.fn()
    const stop = AppEventBus.on(UserLoginEvent, told)
    expect(await user.load()).toBe(true)
    stop()
    expect(user.currentUser).toMatchObject({ id: 1001, raw: { not_known_yet: { a: 1 } } })
    expect(told).toHaveBeenCalledTimes(1)
  })

  it.each(['', '{"id":', '{"id":"x"}', '[]'])('counts as nobody when its text is %j', async text => {
    await settingsStore.set('current_uid', 1001)
    await settingsStore.set('userinfo1001', text)
    expect(await user.load()).toBe(false)
    expect(user.loaded).toBe(true)
  })

  it('is erased with the session, and a late profile does not bring it back', async () => {
    const late = logInAs()
    await user.saveUser()
    user.logout()
    expect(user.hasPositiveUid()).toBe(false)
    user.updateUserInfo(late)
    expect(user.currentUser).toBeNull()
    expect(await settingsStore.getInt('current_uid')).toBe(0)
    expect(await settingsStore.getText('userinfo1001')).toBe('')
    expect(host.argsOf('logout')).toHaveLength(1)
  })

  it('needs no user to log out', async () => {
    user.logout()
    expect(Object.keys(localStorage).filter(key => key.startsWith('userinfo'))).toEqual([])
    expect(await settingsStore.getInt('current_uid')).toBe(0)
  })
})

describe('logging in', () => {
  const session = { dm_error: 0, uid: 1001, session: 'secret-session' }
  const profile = { dm_error: 0, user: { id: 1001, nick: '小星' } }
  const credentials = { code: 'c', openId: 'o', token: 'secret-token', authorizationCode: 'c' }
  const ways = {
    phone: (done: () => void) => user.loginByPhone(fakePage(), '8613800001001', 'r', '123456', done),
    'one-key': (done: () => void) => user.loginWithJiGuang(fakePage(), 'secret-token', done),
    WeChat: (done: () => void) => user.loginByWX(fakePage(), done),
    QQ: (done: () => void) => user.loginWithQQ(fakePage(), done),
    Apple: (done: () => void) => user.loginByApple(fakePage(), done),
  }
  const serve = (login: unknown, info: unknown = profile) =>
    host.answer({
      ...fakeServices({
        USER_ACCOUNT_PHONELOGIN: login,
        USER_ACCOUNT_PHONEOAUTH: login,
        USER_ACCOUNT_CODELOGIN: login,
        USER_ACCOUNT_LOGINS: login,
        USER_INFO: info,
      }),
      'kadu.login.bridge': {
        loginByWechat: JSON.stringify(credentials),
        loginByQQ: credentials,
        appleLoginCallMethod: credentials,
      },
    })

  it.each(Object.entries(ways))('by %s makes the user current before it goes on', async (_, logIn) => {
    serve(session)
    let nick: string | null | undefined
    await logIn(() => {
      nick = user.currentUser?.nick
    })
    expect(nick).toBe('小星')
    expect(host.argsOf('updateSession')).toEqual([{ session: 'secret-session', uid: 1001 }])
    expect(await settingsStore.getInt('current_uid')).toBe(1001)
    const log = host.argsOf('i').join('\n')
    expect(log).toMatch(/USER_ACCOUNT_\w+ .*"uid":1001/)
    expect(log).not.toContain('secret')
    expect(shared(LoadingOverlay).showing).toBe(false)
  })

  it.each([
    ['a refusal', { dm_error: 3, error_msg: '验证码错误' }, profile, '验证码错误'],
    ['no session', { dm_error: 0, uid: 1001, error_msg: '稍后再试' }, profile, '稍后再试'],
    ['a failing request', fails, profile, /网络|验证失败/],
    ['a refused profile', session, { dm_error: 9, error_msg: '账号异常' }, '账号异常'],
    ['a profile without a user', session, { dm_error: 0 }, '登录失败,请重试~'],
  ])('with %s ends with a message and without a user', async (_, login, info, message) => {
    vi.spyOn(console, 'error').mockReturnValue()
    for (const logIn of Object.values(ways)) {
      resetApp()
      host = fakeHost()
      serve(login, info)
      const done = vi.fn()
      const result = await logIn(done)
      const told = typeof result === 'object' && !result.success ? [result.message] : host.toasts()
      expect(told).toEqual([expect.stringMatching(message)])
      expect(done).not.toHaveBeenCalled()
      expect(user.hasPositiveUid()).toBe(false)
      expect(shared(LoadingOverlay).showing).toBe(false)
    }
  })

  it('counts also while nobody tells the profile', async () => {
    vi.useFakeTimers()
    serve(session, null)
    const done = vi.fn()
    void ways.phone(done)
    await vi.advanceTimersByTimeAsync(1000)
    expect([done.mock.calls.length, user.currentUser?.id, host.toasts()]).toEqual([1, 1001, []])
  })

  it('asks again whether a code has passed whose answer got lost', async () => {
    vi.useFakeTimers()
    const replies = [null, session]
    serve(() => replies.shift())
    void ways.phone(() => {})
    await vi.advanceTimersByTimeAsync(500)
    expect(user.currentUser?.nick).toBe('小星')
  })

  it.each([
    [{ dm_error: 3, error_msg: '验证码错误' }, 3, '验证码错误'],
    [{ uid: 0 }, null, null],
  ])('tracks the refusal %j as it came', async (login, errcode, errmsg) => {
    serve(login)
    await ways.phone(() => {})
    await ways.WeChat(() => {})
    const results = (host.argsOf('track') as { eid: string }[]).filter(({ eid }) => eid === 'login_result')
    expect(results).toMatchObject([
      { platform: 'phone', errcode, errmsg },
      { platform: 'weixin', errcode, errmsg },
    ])
  })

  it('tells when another app fails to answer, and is quiet when the user left it', async () => {
    host.answer({
      'kadu.login.bridge': { loginByWechat: fails, appleLoginCallMethod: { authorizationCode: '' } },
    })
    expect(await user.loginByWX(fakePage())).toBe(false)
    expect(await user.loginByApple(fakePage())).toBe(false)
    host.answer({ 'kadu.login.bridge': { loginByWechat: '<html>' } })
    expect(await user.loginByWX(fakePage())).toBe(false)
    expect(host.toasts()).toEqual(['网络连接失败', '网络错误'])
  })

  it('tells when the host refuses the session', async () => {
    serve(session)
    host.answer({ 'kadu.login.bridge': { updateSession: fails } })
    await user.loginByWX(fakePage())
    expect(host.toasts()).toEqual(['登录失败,请重试~'])
  })

  it('ends the logins that were given up, as soon as another one has completed', async () => {
    const [wechat, page] = [deferred<unknown>(), fakePage('/login')]
    serve(session)
    host.answer({ 'kadu.login.bridge': { loginByWechat: () => wechat.promise } })
    const givenUp = user.loginByWX(page)
    await user.loginWithJiGuang(page, 'token', () => page.navigator.resetTo(fakePage('/main').route))
    serve({ ...session, uid: 1002 }, { dm_error: 0, user: { id: 1002 } })
    wechat.resolve(credentials)
    expect(await givenUp).toBe(false)
    expect([user.currentUser?.id, host.argsOf('updateSession').length]).toEqual([1001, 1])
  })

  it('goes on with the later one of two accepted logins, whose session the host keeps', async () => {
    const infos = [deferred<unknown>(), deferred<unknown>()] as const
    serve(session, ({ id }: { id: number }) => infos[id - 1001]?.promise)
    const page = fakePage('/login')
    const first = user.loginWithJiGuang(page, 'token')
    await vi.waitFor(() => expect(host.paramsOf('USER_INFO')).toHaveLength(1))
    serve({ ...session, uid: 1002 }, ({ id }: { id: number }) => infos[id - 1001]?.promise)
    const second = user.loginByWX(page)
    await vi.waitFor(() => expect(host.paramsOf('USER_INFO')).toHaveLength(2))
    infos[1].resolve({ dm_error: 0, user: { id: 1002 } })
    await second
    infos[0].resolve({ dm_error: 0, user: { id: 1001 } })
    await first
    expect(user.currentUser?.id).toBe(1002)
  })

  it('passes over a second QQ tap within two seconds', async () => {
    vi.useFakeTimers({ now: 1_000_000 })
    serve({ dm_error: 3 })
    const taps = []
    for (const pause of [0, 1999, 1]) {
      vi.setSystemTime(Date.now() + pause)
      await user.loginWithQQ(fakePage())
      taps.push(host.argsOf('loginByQQ').length)
    }
    expect(taps).toEqual([1, 1, 2])
  })
})
