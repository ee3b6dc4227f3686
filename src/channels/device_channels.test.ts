import { expect, it } from 'vitest'
import { UrlBuilder } from '../net/url_builder'
import { fakeHost } from '../testing/fake_host'
import { LocationBridge } from './location_bridge'
import { PermissionBridge } from './permission_bridge'

const host = fakeHost()

it.each([
  [
    { country: '中国', locationInfo: '旧', state: '上海', city: '上海市', latitude: '31.2' },
    { location: '中国', province: '上海' },
  ],
  ['{"locationInfo":"中国","province":"浙江"}', { location: '中国', province: '浙江', city: null }],
  [null, null],
])('reads the place %j', async (answer, place) => {
  host.answer({ 'kadu.location.bridge': { getLocation: answer } })
  const found = await LocationBridge.getLocation()
  if (place) expect(found).toMatchObject(place)
  else expect(found).toBeNull()
})

it.each([
  [{ opened: true }, true, true],
  [{ opened: 'true' }, true, true],
  [{ opened: 'false' }, false, false],
  [{ opened: false }, false, false],
  [null, true, false],
])('takes the permission answer %j: files %s, live %s', async (answer, files, live) => {
  host.answer({ 'kadu.permission.bridge': { checkStoragePermission: answer, checkLivePermission: answer } })
  expect(await PermissionBridge.checkStoragePermission('上传照片')).toBe(files)
  expect(await PermissionBridge.checkLivePermission()).toBe(live)
})

it('adds the common parameters to an address', async () => {
  host.answer({ 'kadu.base.bridge': { getAtom: { uid: 7, cv: null } } })
  expect(await UrlBuilder.withCommonParams('https://h5/a')).toBe('https://h5/a?uid=7')
  expect(await UrlBuilder.withCommonParams('https://h5/a?b=1')).toBe('https://h5/a?b=1&uid=7')
  expect(await UrlBuilder.withCommonParams('')).toBe('')
  host.answer({ 'kadu.base.bridge': { getAtom: null } })
  expect(await UrlBuilder.withCommonParams('https://h5/a')).toBe('https://h5/a')
})
