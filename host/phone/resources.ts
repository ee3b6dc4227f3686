import { Kept } from '../kept'

const folder = '/data/lvlive/resources/'

/** Files that the client has unpacked on this phone for the host's kits. */
export class Resources {
  readonly #files = new Kept<Record<string, string>>('resources', {})

  /** Of a file or a folder; '' when it is not there. */
  pathOf(name: string): string {
    const isThere = Object.keys(this.#files.value).some(file => file === name || file.startsWith(name))
    return isThere ? folder + name : ''
  }

  write(name: string, base64: string): string {
    this.#files.value = { ...this.#files.value, [name]: base64 }
    return folder + name
  }

  /** The text of a file in a folder. */
  read(path: string, file: string): string {
    const base64 = this.#files.value[path.slice(folder.length).replace(/\/?$/, `/${file}`)] ?? ''
    return new TextDecoder().decode(Uint8Array.from(atob(base64), letter => letter.charCodeAt(0)))
  }
}
