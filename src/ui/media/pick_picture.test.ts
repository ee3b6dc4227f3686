/*
 * Runs the picking, cropping and uploading of a picture against a fake host and a fake page. A
 * `Way` says what the gallery gives, what the crop returns and which channels answer differently,
 * and `start` builds host and page from it. `crop` then plays the user on the crop page, after
 * which the tests compare the result with the toast on the page.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { HostFacts } from '../../platform/host/host_port'
import { type FakeChannels, fakeHost } from '../../testing/fake_host'
import { fakePage, shownToast } from '../../testing/fake_page'
import { resetApp } from '../../testing/reset_app'
import { type PictureUse, pickAndUploadPicture, pickPicture } from './pick_picture'

const use: PictureUse = {
  reason: '设置头像',
  refused: '未开启文件访问权限，无法选择设置头像',
  failed: '上传头像错误，请重试',
  width: 500,
  height: 500,
  keepsAnimation: true,
}
const JPEG = 'data:image/jpeg;base64,QUJD'

beforeEach(() => {
  resetApp()
  vi.useFakeTimers()
})
afterEach(() => void vi.useRealTimers())

interface Way {
  file?: object | null | (() => never)
  /** What the crop gives; undefined for a way back. */
  cropped?: string
  channels?: FakeChannels
  facts?: Partial<HostFacts>
}

/**
 * Only a missing `file` gets the default photo; null stays null and means that nothing was picked.
 * `channels` is spread last, so an entry there replaces the whole default channel of that name.
 */
function start({ file = { path: '/a.png', url: 'a' }, channels = {}, facts }: Way) {
  const host = fakeHost(
    {
      'lvlive.media': { pick: file, save: { path: '/cropped.jpg' } },
      norta_uploader: { upload: ({ filePath }: { filePath: string }) => `https://files${filePath}` },
      ...channels,
    },
    facts,
  )
  return { host, page: fakePage() }
}

/**
 * Advancing by 0 ms lets pending promises run until the crop page is open. Ways that end earlier,
 * such as a kept animation, open none, hence the check.
 */
async function crop({ navigator }: ReturnType<typeof fakePage>, result?: string) {
  await vi.advanceTimersByTimeAsync(0)
  if (navigator.canPop) navigator.top?.close(result)
}

const refuse = () => {
  throw new Error('refused')
}

// The two animations sit on either side of the limit: 512_000 still passes, 512_001 does not.
test.each<[string, Way, string | null, string | undefined]>([
  ['a photo is uploaded as it was cropped', { cropped: JPEG }, 'https://files/cropped.jpg', '正在上传'],
  ['nothing picked', { file: null }, null, undefined],
  ['a crop that was left', {}, null, undefined],
  ['a picture that cannot be read', { cropped: '' }, null, '图片无法打开，请换一张'],
  [
    'a small animation stays as it is',
    { file: { path: '/B.GIF', url: 'b', size: 512_000 } },
    'https://files/B.GIF',
    '正在上传',
  ],
  ['a large one', { file: { path: '/b.webp', url: 'b', size: 512_001 } }, null, '请上传小于500kb的动态图~'],
  [
    'files refused on Android',
    { channels: { 'kadu.permission.bridge': { checkStoragePermission: { opened: 'false' } } } },
    null,
    use.refused,
  ],
  [
    'no such question on iOS',
    {
      cropped: JPEG,
      facts: { platform: 'ios' },
      channels: { 'kadu.permission.bridge': { checkStoragePermission: refuse } },
    },
    'https://files/cropped.jpg',
    '正在上传',
  ],
  ['a gallery that the phone keeps closed', { file: refuse }, null, use.refused],
  [
    'an upload without an address',
    { cropped: JPEG, channels: { norta_uploader: { upload: '' } } },
    null,
    use.failed,
  ],
  [
    'an upload that fails',
    { cropped: JPEG, channels: { norta_uploader: { upload: refuse } } },
    null,
    use.failed,
  ],
])('%s', async (_, way, url, toast) => {
  const { page } = start(way)
  // Not awaited yet, since it stays pending until `crop` closes the crop page.
  const uploaded = pickAndUploadPicture(page, 'gallery', use)
  await crop(page, way.cropped)
  expect(await uploaded).toBe(url)
  expect(shownToast(page)).toBe(toast)
})

test.each([
  [false, undefined],
  [true, use.failed],
])(
  'An upload that the host never ends has failed after a minute; who has left hears of what outlasts the page: %s',
  async (outlastsPage, told) => {
    const { page } = start({ channels: { norta_uploader: { upload: () => new Promise(() => {}) } } })
    const uploaded = pickAndUploadPicture(page, 'gallery', { ...use, outlastsPage })
    await crop(page, JPEG)
    await vi.advanceTimersByTimeAsync(59_000)
    // The upload notice has gone by now, so a toast at 60 seconds can only be the failure.
    expect(shownToast(page)).toBeUndefined()
    page.route.close()
    await vi.advanceTimersByTimeAsync(1000)
    expect(await uploaded).toBeNull()
    expect(shownToast(page)).toBe(told)
  },
)

// `pickAndUploadPicture` turns both outcomes into null, so only `pickPicture` can show the
// difference.
test('Turning back differs from a refusal, which leaves what was chosen before', async () => {
  expect(await pickPicture(start({ file: null }).page, 'gallery', use)).toBe('cancelled')
  const { page } = start({ file: refuse })
  expect(await pickPicture(page, 'camera', use)).toBe('failed')
  expect(shownToast(page)).toBe('未开启相机权限，无法拍摄')
})
