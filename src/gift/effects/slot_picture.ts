import { fetchFile, logBrokenFile } from '../../platform/asset'
import { pause } from '../../platform/deferred'
import { counter } from '../../platform/limits'
import { pictureSize } from '../../platform/movies/picture_size'
import { CachedBytesLoader } from '../../platform/storage/file_cache'

/** An animation waits so long for a picture, in milliseconds, and then plays without it. */
const PATIENCE = 10_000

/** Opens a picture to be drawn into an animation. Null when there is none, or none that can be shown. */
export async function openPicture(
  url: string | null | undefined,
  options: ImageBitmapOptions = {},
): Promise<ImageBitmap | null> {
  if (!url) return null
  const files = CachedBytesLoader.forKey('libCachedImageData')
  try {
    // What comes with the app is not kept a second time.
    const kept = url.startsWith('assets/') ? fetchFile(url).then(answer => answer.blob()) : files.file(url)
    const file = await Promise.race([kept, pause(PATIENCE)])
    if (!file) throw new Error('It has not come in time')
    // However small its file is, opened it may fill a phone.
    const size = pictureSize(new Uint8Array(await file.arrayBuffer()))
    if (!size) throw new Error('It does not say how large it is')
    counter('pixels')(size[0] * size[1])
    return await createImageBitmap(file, { resizeQuality: 'high', ...options })
  } catch (error) {
    logBrokenFile(url, error)
    files.forget(url)
    return null
  }
}
