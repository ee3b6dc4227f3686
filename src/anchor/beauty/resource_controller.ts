import { Unzip, UnzipInflate, unzipSync } from 'fflate'
import { base64Of } from '../../base/utils/base64'
import { ResourceFiles } from '../../channels/resource_files'
import { counter } from '../../platform/limits'
import { nativeLogInfo } from '../../platform/log'
import { CachedBytesLoader } from '../../platform/storage/file_cache'
import { joined, unpackInSteps } from '../../platform/storage/unpacking'

const FOLDER = 'filter_dir'

/** Whether an entry of an archive stays inside the folder into which it is unpacked. */
function staysInside(name: string): boolean {
  const parts = name.split(/[/\\]/)
  return name !== '' && !/^([/\\]|[a-z]:)/i.test(name) && !parts.includes('..') && !name.includes('\0')
}

/** Packs of files that a feature loads when it needs them. */
export class ResourceController {
  readonly #archives = CachedBytesLoader.forKey('resource_packs')

  /** Loads and unpacks a pack. Gives its name for `ResourceFiles`, or null when that failed. */
  async getFileAsync(url: string): Promise<string | null> {
    if (!url) return null
    nativeLogInfo(`ResourceController getFileAsync ${url}`)
    try {
      return await this.unzip(await this.#archives.fileBytes(url))
    } catch (error) {
      nativeLogInfo(`ResourceController unzip error: ${error}`)
      // What cannot be read is loaded anew next time.
      this.#archives.forget(url)
      return null
    }
  }

  /** Nothing is written before the whole archive has been read. */
  async unzip(archive: Uint8Array): Promise<string | null> {
    const entries = [...unpack(archive)]
    const last = entries.findLast(([name]) => name.endsWith('/')) ?? entries.at(-1)
    if (!last) {
      nativeLogInfo('ResourceController unzip.. archive is empty')
      return null
    }
    try {
      for (const [name, bytes] of entries) {
        if (!name.endsWith('/')) await ResourceFiles.write(`${FOLDER}/${name}`, base64Of(bytes))
      }
      return `${FOLDER}/${last[0]}`
    } catch (error) {
      // A full phone, say: the archive is as good as before.
      nativeLogInfo(`ResourceController unzip error: ${error}`)
      return null
    }
  }
}

/** The files by their names. Fails when the archive is broken, or larger than any. */
function unpack(archive: Uint8Array): Map<string, Uint8Array> {
  const countFile = counter('files')
  let listed = 0
  // Its directory tells whether it is whole. Sizes there can be made up.
  const filter = () => {
    countFile()
    listed++
    return false
  }
  unzipSync(archive, { filter })
  const countBytes = counter('bytes')
  const files = new Map<string, Uint8Array[]>()
  const unzip = new Unzip(file => {
    listed--
    if (!staysInside(file.name)) return
    const parts: Uint8Array[] = []
    files.set(file.name, parts)
    file.ondata = (error, part) => {
      if (error) throw error
      countBytes(part.length)
      parts.push(part)
    }
    file.start()
  })
  unzip.register(UnzipInflate)
  unpackInSteps(unzip, archive)
  if (listed !== 0) throw new Error('It has other files than it lists')
  return new Map([...files].map(([name, parts]) => [name, joined(parts)]))
}
