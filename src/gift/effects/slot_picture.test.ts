import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { CachedBytesLoader } from '../../platform/storage/file_cache'
import { fakeHost } from '../../testing/fake_host'
import { openPicture } from './slot_picture'

const open = vi.fn(async () => 'opened')

beforeEach(() => {
  fakeHost()
  open.mockClear()
  vi.stubGlobal('createImageBitmap', open)
})
afterEach(() => {
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

/** A GIF with a note, up to where it says how large its first picture is. */
function gif(side: number, first: number): Uint8Array {
  const twice = (size: number) => [size & 255, size >> 8, size & 255, size >> 8]
  const note = [0x21, 0xfe, 2, 1, 1, 0]
  return new Uint8Array([
    ...Buffer.from('GIF89a'),
    ...twice(side),
    0,
    0,
    0,
    ...note,
    0x2c,
    ...twice(0),
    ...twice(first),
  ])
}

it.each([
  ['a GIF', gif(100, 100), true],
  ['a GIF that would take a gigabyte', gif(16_000, 1), false],
  ['a GIF whose first picture would', gif(1, 16_000), false],
  ['what is cut off', gif(100, 100).subarray(0, 25), false],
  ['what does not say how large it is', Buffer.from('BM'), false],
])(
  'opens pictures that have a size, and no greater ones than a phone has room for: %s',
  async (name, bytes, opens) => {
    const files = CachedBytesLoader.forKey('libCachedImageData')
    vi.spyOn(files, 'file').mockResolvedValue(new Blob([bytes as BlobPart]))
    expect(await openPicture(`https://a/${name}`)).toBe(opens ? 'opened' : null)
    expect(open).toHaveBeenCalledTimes(opens ? 1 : 0)
  },
)

it('goes without a picture that does not come', async () => {
  vi.useFakeTimers()
  const files = CachedBytesLoader.forKey('libCachedImageData')
  vi.spyOn(files, 'file').mockReturnValue(new Promise(() => {}))
  const picture = openPicture('https://a/late')
  await vi.advanceTimersByTimeAsync(10_000)
  expect(await picture).toBeNull()
  vi.useRealTimers()
})
