import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { shared } from '../../platform/shared'
import { fakeHost } from '../../testing/fake_host'
import { fakePage, shownToast } from '../../testing/fake_page'
import { resetApp } from '../../testing/reset_app'
import { LoadingOverlay } from '../dialogs/loading_overlay'
import { AlbumUploader } from './album_uploader'

const access = { reason: '上传才艺视频', refused: '未开启文件访问权限，无法上传才艺视频' }
const info = { duration: 3000, angle: 90, width: 720, height: 1280 }

beforeEach(() => {
  resetApp()
  vi.useFakeTimers()
})
afterEach(() => void vi.useRealTimers())

function start(bridge: Record<string, unknown> = {}, upload: unknown = undefined) {
  const page = fakePage()
  const host = fakeHost({
    'lvlive.media': { pick: { path: '/film.mov' } },
    'kadu.video.bridge': {
      getVideoInfo: info,
      dealVideo: JSON.stringify({ outputVideoPath: '/small.MP4' }),
      getVideoAlbum: { albumPath: '/still.jpg' },
      ...bridge,
    },
    norta_uploader: {
      upload: upload ?? (({ filePath }: { filePath: string }) => `https://files${filePath}`),
    },
  })
  return { page, host, video: AlbumUploader.pickAndUploadVideo(page, access) }
}

test('A video comes with its cover, under a cover of its own that says what happens', async () => {
  const { page, host, video } = start({
    dealVideo: () => new Promise(done => setTimeout(done, 900, { outputVideoPath: '/small.MP4' })),
  })
  await vi.advanceTimersByTimeAsync(500)
  expect(shownToast(page)).toBe('正在处理视频，请耐心等待')
  await vi.advanceTimersByTimeAsync(500)
  expect(await video).toEqual({
    kind: 1,
    video: { ...info, url: 'https://files/small.MP4', cover: 'https://files/still.jpg' },
  })
  expect(host.argsOf('upload')).toMatchObject([
    { filePath: '/small.MP4', type: 'mp4' },
    { filePath: '/still.jpg', type: 'mp4' },
  ])
  expect(shownToast(page)).toBe('视频上传成功')
  expect(shared(LoadingOverlay).showing).toBe(false)
})

const fail = () => {
  throw new Error('broken')
}

test.each<[string, Record<string, unknown>, unknown?]>([
  ['暂不支持时长小于三秒的视频上传', { getVideoInfo: { ...info, duration: 2999 } }],
  ['暂不支持时长超过两分钟的视频上传', { getVideoInfo: { ...info, duration: 120_001 } }],
  ['视频无法打开，请换一个', { getVideoInfo: null }],
  ['视频处理失败，请重试', { dealVideo: null }],
  ['视频处理失败，请重试', { dealVideo: fail }],
  ['视频上传失败，请重试', {}, ''],
  ['获取封面失败，请重试', { getVideoAlbum: null }],
  [
    '上传封面失败，请重试',
    {},
    ({ filePath }: { filePath: string }) => (filePath === '/still.jpg' ? '' : 'https://a'),
  ],
])('"%s" ends it, and nothing blocks the app', async (text, bridge, upload) => {
  const { page, video } = start(bridge, upload)
  expect(await video).toBeNull()
  expect(shownToast(page)).toBe(text)
  expect(shared(LoadingOverlay).showing).toBe(false)
})

test.each<[string, (page: ReturnType<typeof fakePage>) => void, boolean]>([
  ['The back key ends the wait, not the page', ({ navigator }) => void navigator.back(), true],
  ['A page that goes takes its cover along', ({ route }) => route.close(), false],
])('%s', async (_, leave, stays) => {
  const { page, video } = start({}, () => new Promise(() => {}))
  await vi.advanceTimersByTimeAsync(100)
  expect(shared(LoadingOverlay).showing).toBe(true)
  leave(page)
  expect(await video).toBeNull()
  expect(shared(LoadingOverlay).showing).toBe(false)
  expect(page.mounted).toBe(stays)
})
