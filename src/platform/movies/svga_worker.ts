import { readSvga } from './svga_file'

/**
 * A movie's file is answered by what it says, files of pictures by these opened, with null for a broken one, and what
 * fails by a text.
 */
self.onmessage = async ({ data }: MessageEvent<Blob | Blob[]>) => {
  try {
    if (Array.isArray(data)) {
      const pictures = await Promise.all(data.map(file => createImageBitmap(file).catch(() => null)))
      self.postMessage(pictures, { transfer: pictures.filter(picture => picture !== null) })
    } else self.postMessage(readSvga(new Uint8Array(await data.arrayBuffer())))
  } catch (error) {
    self.postMessage(String(error))
  }
}
