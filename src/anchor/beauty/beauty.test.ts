import { strToU8, zipSync } from 'fflate'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { UserManager } from '../../app/session/user_manager'
import { deferred } from '../../platform/deferred'
import { MOST } from '../../platform/limits'
import { forgetShared, shared, usersOwn } from '../../platform/shared'
import { settingsStore } from '../../platform/storage/settings_store'
import { type FakeHost, fakeHost, fakeServices } from '../../testing/fake_host'
import { fakeNetwork } from '../../testing/fake_network'
import { fakePage, startState } from '../../testing/fake_page'
import { fakeUser, logInAs } from '../../testing/fake_user'
import { resetApp } from '../../testing/reset_app'
import { RoomVideoSenderState } from '../sender/room_video_sender_state'
import { BeautyController } from './beauty_controller'
import { ResourceController } from './resource_controller'

Object.assign(MOST, { bytes: 10_000 })
const look = strToU8('{}')
const filter = (id: number, url: string) => ({ id, name: `滤镜${id}`, icon: 'i', filter_url: url })

let host: FakeHost
let sender: RoomVideoSenderState
let files: string[]
let offered: object[]

beforeEach(async () => {
  resetApp()
  logInAs()
  files = []
  offered = [filter(1, 'https://f/1.zip'), filter(2, 'https://f/2.zip')]
  host = fakeHost({
    ...fakeServices({ LIVE_FILTERS: () => ({ dm_error: 0, data: { filters: offered } }) }),
    'kadu/stream_plugin': {
      createPusher: { id: 5 },
      showBeautySetting: { support_filter: true, support_self_face: true },
    },
    'lvlive.resources': {
      write: ({ name }: { name: string }) => {
        files.push(name)
        return { path: `/r/${name}` }
      },
      fileFor: ({ name }: { name: string }) => ({
        path: files.some(file => file.startsWith(name)) ? `/r/${name}` : '',
      }),
    },
  })
  sender = startState(new RoomVideoSenderState(fakePage(), () => {}))
  await vi.waitUntil(() => sender.pusherId !== null)
})

it.each([
  ['a pack', zipSync({ 'sunny/': new Uint8Array(), 'sunny/look.json': look }), 'filter_dir/sunny/', 1],
  ['a pack without a folder', zipSync({ 'look.json': look }), 'filter_dir/look.json', 1],
  ['an empty pack', zipSync({}), null, 0],
  ['a pack that wants out', zipSync({ '../a': look, '/b': look, 'c/../../d': look, 'C:\\e': look }), null, 0],
])('unpacks %s into its folder alone', async (_, archive, name, written) => {
  expect([await new ResourceController().unzip(archive), files.length]).toEqual([name, written])
})

/** Its directory names one file three times. */
function repeating(): Uint8Array {
  const archive = Buffer.from(zipSync({ a: new Uint8Array(4000) }, { level: 0 }))
  const directory = archive.subarray(archive.indexOf('PK\x01\x02'), -22)
  const end = archive.subarray(-22)
  end.writeUInt16LE(3, 8)
  return Buffer.concat([archive.subarray(0, -22), directory, directory, end])
}

/** Wherever it says how large its file is unpacked, it says one byte. */
function understating(): Uint8Array {
  const archive = Buffer.from(zipSync({ a: new Uint8Array(20_000) }))
  archive.writeUInt32LE(1, 22)
  archive.writeUInt32LE(1, archive.indexOf('PK\x01\x02') + 24)
  return archive
}

it.each([
  ['is none', () => strToU8('no archive'), 'invalid'],
  ['is cut off', () => zipSync({ a: look, b: look }).subarray(0, -30), 'invalid'],
  ['has many files', () => zipSync(Object.fromEntries(Array(501).fill(look).entries())), 'too many files'],
  ['names a file again and again', repeating, 'other files than it lists'],
  ['grows more than it says', understating, 'too many bytes'],
])('writes nothing of an archive that %s', async (_, archive, why) => {
  await expect(new ResourceController().unzip(archive())).rejects.toThrow(why)
  expect(files).toEqual([])
})

it('unpacks what has been loaded as soon as the phone has room for it', async () => {
  const load = vi.fn(async () => new Response(zipSync({ 'one/look.json': look })))
  fakeNetwork(load)
  vi.stubGlobal('document', { baseURI: 'https://client/' })
  const room = [{ path: '' }, { path: '' }, { path: '' }, { path: '/r/look' }]
  host.answer({ 'lvlive.resources': { write: () => room.shift() } })
  const packs = new ResourceController()
  const names = []
  for (const _ of [...room]) names.push(await packs.getFileAsync('https://f/full.zip'))
  expect([names, load.mock.calls.length]).toEqual([[null, null, null, 'filter_dir/one/look.json'], 1])
})

it('shows everybody as they want to be seen, also after damage to what was stored', async () => {
  await settingsStore.set('livebeautysetting1002', '{"selfLevel1": 90, "selfLevel9": -20, "filterId": 7}')
  await settingsStore.set('livebeautysetting1003', 'no settings')
  const sent = async () => {
    const before = host.argsOf('setParamNortaBeauty').length
    await usersOwn(BeautyController).applyToSender(sender)
    await vi.waitUntil(() => host.argsOf('setParamNortaBeauty').length === before + 10)
    const calls = host.argsOf('setParamNortaBeauty').slice(before) as { value: number }[]
    return calls.map(({ value }) => Math.round(value * 100))
  }
  expect(await sent()).toEqual([0, 20, 40, 30, 0, 0, 20, 0, 50, 50])
  expect(host.argsOf('setFilterType').at(-1)).toMatchObject({ path: '' })
  logInAs(fakeUser({ id: 1002 }))
  expect(await sent()).toEqual([0, 90, 40, 30, 0, 0, 20, 0, 50, 30])
  logInAs(fakeUser({ id: 1003 }))
  expect(await sent()).toEqual([0, 20, 40, 30, 0, 0, 20, 0, 50, 50])
  expect(shared(UserManager).currentUser?.id).toBe(1003)
})

it('keeps a filter that was loaded until its pack changes, and gives up one that is gone', async () => {
  fakeNetwork(async () => new Response(zipSync({ 'one/look.json': look })))
  vi.stubGlobal('document', { baseURI: 'https://client/' })
  const beauty = usersOwn(BeautyController)
  await beauty.load()
  await beauty.updateFilters(sender)
  expect(await beauty.downloadFilter(1)).toBe(true)
  beauty.selectFilter(1, sender)
  await beauty.save()
  const nextStart = async () => {
    forgetShared()
    logInAs()
    const next = usersOwn(BeautyController)
    await next.load()
    const before = [next.filterId, next.isFilterReady(1)]
    await next.updateFilters(sender)
    return [before, [next.filterId, next.isFilterReady(1), next.filters.length]]
  }
  expect(await nextStart()).toEqual([
    [1, true],
    [1, true, 3],
  ])
  offered = [filter(1, 'https://f/1b.zip'), filter(2, 'https://f/2.zip')]
  expect((await nextStart())[1]).toEqual([1, false, 3])
  offered = [filter(2, 'https://f/2.zip')]
  expect((await nextStart())[1]).toEqual([0, false, 2])
})

it('knows a list that did not come from one that has not changed, and asks for it again', async () => {
  const beauty = usersOwn(BeautyController)
  const answers = [null, { dm_error: 0, data: { filters: offered } }]
  host.answer(fakeServices({ LIVE_FILTERS: () => answers.shift() }))
  const seen = []
  for (let tries = 0; tries < 3; tries++) {
    await beauty.updateFilters(sender)
    seen.push([beauty.filtersFailed, beauty.filters.length])
  }
  expect(seen).toEqual([
    [true, 1],
    [false, 3],
    [false, 3],
  ])
})

it('has the filters again at the next start, also where the phone had no room to keep their list', async () => {
  const set = vi.spyOn(settingsStore, 'set')
  set.mockResolvedValueOnce(false)
  await usersOwn(BeautyController).updateFilters(sender)
  set.mockRestore()
  forgetShared()
  logInAs()
  const next = usersOwn(BeautyController)
  await next.load()
  await next.updateFilters(sender)
  expect(next.filters).toHaveLength(3)
})

it('chooses the filter that was tapped last, also after a double tap, and stores it for its user alone', async () => {
  fakeNetwork(async () => new Response(zipSync({ 'one/look.json': look })))
  vi.stubGlobal('document', { baseURI: 'https://client/' })
  const beauty = usersOwn(BeautyController)
  await beauty.load()
  await beauty.updateFilters(sender)
  await Promise.all([1, 2, 1, 1].map(id => beauty.chooseFilter(id, sender)))
  expect(beauty.filterId).toBe(1)
  logInAs(fakeUser({ id: 1002 }))
  // The sheet of the one before closes late.
  await beauty.save()
  const next = usersOwn(BeautyController)
  await next.load()
  expect([next.filterId, next.isFilterReady(1)]).toEqual([0, true])
})

it('loads the pack that the newest list names, also where an older one was still on its way', async () => {
  const old = deferred<void>()
  vi.stubGlobal('document', { baseURI: 'https://client/' })
  fakeNetwork(async url => {
    if (url.includes('rain')) await old.promise
    return new Response(zipSync({ [url.includes('rain') ? 'rain' : 'snow']: look }))
  })
  const offer = async (url: string) => {
    offered = [filter(3, url)]
    await usersOwn(BeautyController).updateFilters(sender)
  }
  await offer('https://f/rain.zip')
  forgetShared()
  logInAs()
  const beauty = usersOwn(BeautyController)
  await beauty.load()
  const loading = beauty.downloadFilter(3)
  await offer('https://f/snow.zip')
  old.resolve()
  expect([await loading, beauty.filterItemOf(3)?.localPath]).toEqual([true, '/r/filter_dir/snow'])
})

describe('the filter in use', () => {
  const shown = () => (host.argsOf('setFilterType').at(-1) as { path: string }).path
  const stored = async () => JSON.parse((await settingsStore.getText('livebeautysetting1001')) ?? '{}')

  beforeEach(async () => {
    fakeNetwork(async url => {
      const [, name = ''] = /(\w+)\.zip/.exec(url) ?? []
      return new Response(zipSync({ [`${name}/`]: new Uint8Array(), [`${name}/look.json`]: look }))
    })
    vi.stubGlobal('document', { baseURI: 'https://client/' })
    offered = [filter(1, 'https://packs/sun.zip')]
    const beauty = usersOwn(BeautyController)
    await beauty.applyToSender(sender)
    await beauty.updateFilters(sender)
    await beauty.chooseFilter(1, sender)
    expect(shown()).toBe('/r/filter_dir/sun/')
    forgetShared()
    logInAs()
  })

  it.each([
    ['replaced', [filter(1, 'https://packs/moon.zip')], '/r/filter_dir/moon/', 1],
    ['removed', [filter(2, 'https://packs/sea.zip')], '', 0],
  ])('is %s by the service in panel and camera', async (_, list, path, id) => {
    const beauty = usersOwn(BeautyController)
    await beauty.applyToSender(sender)
    offered = list
    await beauty.updateFilters(sender)
    await vi.waitFor(() => expect([shown(), beauty.filterId]).toEqual([path, id]))
  })

  it('is loaded again, not forgotten, where its files are not found', async () => {
    host.answer({ 'lvlive.resources': { fileFor: () => Promise.reject(new Error('busy')) } })
    const beauty = usersOwn(BeautyController)
    await beauty.load()
    await beauty.save()
    expect([beauty.filterId, (await stored()).filterId]).toEqual([0, 1])
    host.answer({ 'lvlive.resources': { fileFor: ({ name }: { name: string }) => ({ path: `/r/${name}` }) } })
    await beauty.applyToSender(sender)
    await vi.waitFor(() => expect([shown(), beauty.filterId]).toEqual(['/r/filter_dir/sun/', 1]))
  })

  it('waits for a host that does not say at once what it can do', async () => {
    vi.useFakeTimers()
    const answers = [null, { support_filter: true }]
    host.answer({ 'kadu/stream_plugin': { showBeautySetting: () => answers.shift() } })
    const beauty = usersOwn(BeautyController)
    await beauty.applyToSender(sender)
    expect(beauty.supportFilter).toBe(false)
    await vi.advanceTimersByTimeAsync(5000)
    expect(beauty.supportFilter).toBe(true)
    vi.useRealTimers()
  })
})
