import { fetchFile } from '../../platform/asset'
import { CachedBytesLoader } from '../../platform/file_cache'

/** Opens a picture to be drawn into an animation. Null when there is none, or none that can be shown. */
export async function openPicture(
  url: string | null | undefined,
  size: ImageBitmapOptions = {},
): Promise<ImageBitmap | null> {
  if (!url) return null
  const files = CachedBytesLoader.forKey('libCachedImageData')
  try {
    // What comes with the app is not kept a second time.
    const file = url.startsWith('assets/') ? (await fetchFile(url)).blob() : files.file(url)
    return await createImageBitmap(await file, { resizeQuality: 'high', ...size })
  } catch {
    files.forget(url)
    return null
  }
}
