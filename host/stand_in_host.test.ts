// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { Faults } from './faults'
import type { StandInHost } from './stand_in_host'
import { startHost } from './testing/start_host'

/** Talks to the host as a client does. */
function connect(host: StandInHost) {
  const { port1, port2 } = new MessageChannel()
  host.link.connect(port1)
  let id = 0
  return (channel: string, method: string, args: unknown) =>
    new Promise<Record<string, unknown>>(answered => {
      port2.onmessage = ({ data }) => answered(JSON.parse(data))
      port2.postMessage(JSON.stringify({ t: 'call', id: ++id, channel, method, args }))
    })
}

// biome-ignore lint/suspicious/noExplicitAny: answers have no common shape
type Answer = any
const get = (host: StandInHost, key: string, params = {}): Promise<Answer> =>
  host.callService('get', key, params)
const post = (host: StandInHost, key: string, params = {}): Promise<Answer> =>
  host.callService('post', key, params)

async function logIn(host: StandInHost, phone = '8613912345678'): Promise<number> {
  const { request_id } = await post(host, 'USER_ACCOUNT_PHONECODE', { region: 'cn', phone })
  const { uid, session } = await post(host, 'USER_ACCOUNT_PHONELOGIN', { request_id, phone, code: '123456' })
  await connect(host)('kadu.login.bridge', 'updateSession', { uid, session })
  return uid
}

beforeEach(() => {
  localStorage.clear()
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout'] })
})
afterEach(() => vi.useRealTimers())

test('a phone logs in with its code alone, stays logged in, and is asked again when the session expires', async () => {
  const host = startHost()
  expect(await get(host, 'HALL_HOME')).toMatchObject({ dm_error: 604 })
  const phone = '8613912345678'
  const { request_id } = await post(host, 'USER_ACCOUNT_PHONECODE', { phone })
  for (const wrong of [
    { code: '000000', request_id },
    { code: '123456' },
    { code: '123456', request_id: 'sms-9' },
  ]) {
    const answer = await post(host, 'USER_ACCOUNT_PHONELOGIN', { phone, ...wrong })
    expect(answer.dm_error).toBe(1)
    expect(answer.uid).toBeUndefined()
  }
  const uid = await logIn(host)
  const later = startHost()
  expect(await get(later, 'USER_INFO', { id: uid })).toMatchObject({ dm_error: 0, user: { id: uid } })
  expect(await get(later, 'USER_PHONE_IS_BIND', { action: 0 })).toMatchObject({ phone: '13912345678' })
  later.expireSession()
  expect(await get(later, 'USER_INFO', { id: uid })).toMatchObject({ dm_error: 604 })
  expect(await logIn(later)).toBe(uid)
  expect(await get(later, 'USER_INFO', { id: uid })).toMatchObject({ dm_error: 0 })
})

test('who is followed stays followed, and their room is in the list', async () => {
  const host = startHost()
  await logIn(host)
  expect(await post(host, 'USER_RELATION_FOLLOW', { id: 2003 })).toMatchObject({ relation: 'following' })
  const later = startHost()
  const { data } = await get(later, 'HALL_FOLLOW')
  expect(data.map((item: Answer) => item.info.creator.id)).toEqual([2003])
  const { data: found } = await get(later, 'HALL_USER_SEARCH', { offset: 0, keyword: '2003' })
  expect(found).toMatchObject([{ type: 'user', relation: 'following', live_id: data[0].info.id }])
  await post(later, 'USER_RELATION_UNFOLLOW', { id: 2003 })
  expect(await get(later, 'HALL_FOLLOW')).toMatchObject({ data: [] })
  expect(await post(later, 'USER_RELATION_FOLLOW', { id: 5 })).toMatchObject({ error_msg: '用户不存在' })
})

test('the hall is the same at every start, and its pages repeat no room while rooms open and close', async () => {
  const readAll = async (host: StandInHost, pause: number) => {
    const ids: string[] = []
    for (let offset = 0, more = 1; more === 1; vi.setSystemTime(Date.now() + pause)) {
      const page = await get(host, 'HALL_HOME', { offset })
      ids.push(...page.data.map((item: Answer) => item.info.creator.id))
      offset = page.offset
      more = page.has_more
    }
    return ids
  }
  const host = startHost()
  await logIn(host)
  const atStart = await readAll(host, 0)
  expect(atStart).toHaveLength(40)
  expect(await readAll(startHost(), 0)).toEqual(atStart)
  const slowly = await readAll(host, 400_000)
  expect(new Set(slowly).size).toBe(slowly.length)
  expect(await readAll(host, 0)).not.toEqual(atStart)
  expect((await readAll(startHost('?rooms=500'), 0)).length).toBe(500)
})

test('a fault takes the place of the work until it is ended', async () => {
  const host = startHost('?fault=USER_INFO:nonsense,installedQQ:fail,HALL_HOME:late:800')
  const call = connect(host)
  expect(await get(host, 'USER_INFO')).toMatch('<html>')
  host.fault('USER_INFO', 'refuse')
  expect(await get(host, 'USER_INFO')).toMatchObject({ dm_error: 1, error_msg: '服务繁忙，请稍后再试' })
  host.fault('USER_INFO', null)
  expect(await get(host, 'USER_INFO')).toMatchObject({ dm_error: 604 })
  expect(await call('kadu.login.bridge', 'installedQQ', {})).toMatchObject({ t: 'error' })
  const late = get(host, 'HALL_HOME')
  await vi.advanceTimersByTimeAsync(799)
  expect(await Promise.race([late, 'waiting'])).toBe('waiting')
  await vi.advanceTimersByTimeAsync(1)
  expect(await late).toMatchObject({ dm_error: 604 })
  expect(host.count('USER_INFO')).toBe(3)
})

test('a stuck call fails first and does its work after that', async () => {
  const faults = new Faults('USER_INFO:stuck:100')
  const work = vi.fn()
  const failure = faults.run('USER_INFO', work, String).catch(String)
  await vi.advanceTimersByTimeAsync(100)
  expect([await failure, work.mock.calls.length]).toEqual([expect.stringMatching('网络连接失败'), 0])
  await vi.advanceTimersByTimeAsync(3000)
  expect(work).toHaveBeenCalledTimes(1)
})

test('a client that begins anew finds nothing running of the one before', async () => {
  const host = startHost()
  const stop = vi.spyOn(host.studio, 'stop')
  const call = connect(host)
  const answers = [
    await call('kadu/stream_plugin', 'createPusher', {}),
    await call('kadu/stream_plugin', 'createPuller', {}),
  ]
  const [camera, puller] = answers.map(({ value }) => (value as { id: number }).id)
  await call('kadu/stream_plugin', 'startPullStream', { id: puller, stream: 'streams/2001001' })
  await call('kadu.room.link.bridge', 'enterRoom', { roomid: '2001001' })
  expect([host.pulled.size, host.roomLink.liveId]).toEqual([1, '2001001'])

  const { port1, port2 } = new MessageChannel()
  host.link.connect(port1)
  port2.postMessage(JSON.stringify({ t: 'hello', version: 1 }))
  await new Promise(welcomed => (port2.onmessage = welcomed))
  expect([host.pulled.size, host.roomLink.liveId, stop.mock.calls.flat()]).toEqual([0, '', [camera, puller]])
})

test('what the host does not know is refused with a message', async () => {
  const host = startHost()
  const call = connect(host)
  expect(await call('kadu.login.bridge', 'constructor', {})).toMatchObject({ t: 'error' })
  expect(await call('nowhere', 'i', {})).toMatchObject({ t: 'error' })
  expect(await get(host, 'toString')).toMatchObject({ dm_error: 404 })
  expect(await get(host, 'USER_ACCOUNT_PHONECODE')).toMatchObject({ dm_error: 405 })
})
