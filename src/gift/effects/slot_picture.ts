import { fetchFile } from '../../platform/asset'
import { CachedBytesLoader } from '../../platform/file_cache'
import { pictureSize } from '../../platform/picture_size'

/** In pixels. Opened, one takes four bytes for each, however small its file is. */
const LARGEST = 16_000_000

/** Opens a picture to be drawn into an animation. Null when there is none, or none that can be shown. */
export async function openPicture(
  url: string | null | undefined,
  size: ImageBitmapOptions = {},
): Promise<ImageBitmap | null> {
  if (!url) return null
  const files = CachedBytesLoader.forKey('libCachedImageData')
  try {
    // What comes with the app is not kept a second time.
    const file = await (url.startsWith('assets/') ? (await fetchFile(url)).blob() : files.file(url))
    const [width, height] = pictureSize(new Uint8Array(await file.arrayBuffer())) ?? [0, 0]
    return width * height > LARGEST ? null : await createImageBitmap(file, { resizeQuality: 'high', ...size })
  } catch {
    files.forget(url)
    return null
  }
}
