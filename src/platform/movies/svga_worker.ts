import { readSvga, type SvgaFile } from './svga_file'

/** A movie with its pictures opened. */
export type SvgaMovie = SvgaFile<ImageBitmap>

self.onmessage = async ({ data }: MessageEvent<Blob>) => {
  try {
    const file = readSvga(new Uint8Array(await data.arrayBuffer()))
    const pictures = new Map<string, ImageBitmap>()
    for (const [key, picture] of file.pictures)
      pictures.set(key, await createImageBitmap(new Blob([picture as BlobPart])))
    const movie: SvgaMovie = { ...file, pictures }
    self.postMessage(movie, { transfer: [...pictures.values()] })
  } catch (error) {
    self.postMessage(String(error))
  }
}
