import { fetchFile } from '../../platform/asset'
import { CachedBytesLoader } from '../../platform/file_cache'

/** Opens a picture to be drawn into an animation. Null when there is none, or none that can be shown. */
export async function openPicture(
  url: string | null | undefined,
  size: ImageBitmapOptions = {},
): Promise<ImageBitmap | null> {
  if (!url) return null
  try {
    return await createImageBitmap(await openFile(url), { resizeQuality: 'high', ...size })
  } catch {
    return null
  }
}

/** What comes with the app is not kept a second time. */
async function openFile(url: string): Promise<Blob> {
  if (url.startsWith('assets/')) return (await fetchFile(url)).blob()
  return CachedBytesLoader.forKey('libCachedImageData').file(url)
}
