const folder = '/storage/emulated/0/DCIM'

/** The files on the phone. The client gets their paths, and sees them at their addresses. */
export class PhoneFiles {
  readonly #addresses = new Map<string, string>()

  /** A file that is there already. */
  list(address: string): string {
    const path = `${folder}/${address.split('/').at(-1)}`
    this.#addresses.set(path, address)
    return path
  }

  keep(data: Blob, extension: string): string {
    const path = `${folder}/IMG_${String(this.#addresses.size + 1).padStart(4, '0')}.${extension}`
    this.#addresses.set(path, URL.createObjectURL(data))
    return path
  }

  /** Whatever is no path of this phone is taken for an address itself. */
  addressOf(path: string): string {
    return this.#addresses.get(path) ?? path
  }

  async read(path: string): Promise<Blob> {
    const answer = await fetch(this.addressOf(path))
    if (!answer.ok) throw new Error(`文件不存在：${path}`)
    return answer.blob()
  }
}
