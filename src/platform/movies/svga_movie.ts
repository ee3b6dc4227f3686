import { assetUrl, fetchFile } from '../asset'
import { movieDecoder } from './svga_decoder'
import { type OpenMovie, SvgaPictures } from './svga_pictures'

const read = async (file: Blob) => new SvgaPictures(await movieDecoder.decode(file))

const shared = new Map<string, { pictures: Promise<SvgaPictures>; users: number }>()

/** Opens the movie of an address, decoded once for all who show it, or that of a file's bytes. */
export async function openMovie(source: string | Blob): Promise<OpenMovie> {
  if (typeof source !== 'string') return (await read(source)).open()
  const key = assetUrl(source)
  const entry = shared.get(key) ?? {
    pictures: fetchFile(key)
      .then(response => response.blob())
      .then(read),
    users: 0,
  }
  shared.set(key, entry)
  entry.users++
  const leave = () => {
    if (--entry.users === 0) shared.delete(key)
  }
  try {
    const open = await (await entry.pictures).open()
    const release = () => {
      open.release()
      leave()
    }
    return { ...open, release }
  } catch (error) {
    leave()
    throw error
  }
}
