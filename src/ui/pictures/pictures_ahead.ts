import { pause } from '../../platform/deferred'

/** Fetches pictures before they are shown, and holds them so that the browser keeps them. */
export class PicturesAhead {
  #held = new Map<string, HTMLImageElement>()

  /** The likeliest first. Of those before, what is no longer wanted is not fetched to its end. */
  hold(addresses: Iterable<string>): void {
    const before = this.#held
    this.#held = new Map()
    for (const address of addresses) {
      if (address) this.#held.set(address, before.get(address) ?? fetchPicture(address))
    }
    for (const [address, image] of before)
      if (!image.complete && !this.#held.has(address)) image.removeAttribute('src')
  }
}

function fetchPicture(address: string): HTMLImageElement {
  const image = new Image()
  image.src = address
  return image
}

/** Waits for pictures, but not for long, so that what shows them comes up with them. */
export async function awaitPictures(addresses: readonly string[], patience: number): Promise<void> {
  const pictures = addresses.filter(Boolean).map(address => {
    const image = fetchPicture(address)
    return new Promise(done => {
      image.onload = image.onerror = done
    })
  })
  await Promise.race([Promise.all(pictures), pause(patience)])
}
