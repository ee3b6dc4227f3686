import { type UnzipFileInfo, unzipSync } from 'fflate'
import { base64Of } from '../../base/utils/base64'
import { ResourceFiles } from '../../channels/resource_files'
import { CachedBytesLoader } from '../../platform/file_cache'
import { nativeLogInfo } from '../../platform/log'

const FOLDER = 'filter_dir'
/** More than any filter needs: an archive can be made to grow without end. */
const MOST = { files: 500, bytes: 60_000_000 }

/** Whether an entry of an archive stays inside the folder into which it is unpacked. */
export function staysInside(name: string): boolean {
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
    const entries = Object.entries(unzipSync(archive, { filter: limited() }))
    const last = entries.findLast(([name]) => name.endsWith('/')) ?? entries.at(-1)
    if (!last) {
      nativeLogInfo('ResourceController unzip.. archive is empty')
      return null
    }
    for (const [name, bytes] of entries) {
      if (!name.endsWith('/')) await ResourceFiles.write(`${FOLDER}/${name}`, base64Of(bytes))
    }
    return `${FOLDER}/${last[0]}`
  }
}

function limited(): (file: UnzipFileInfo) => boolean {
  const left = { ...MOST }
  return ({ name, originalSize }) => {
    left.files--
    left.bytes -= originalSize
    if (left.files < 0 || left.bytes < 0) throw new Error('The archive is too large')
    return staysInside(name)
  }
}
