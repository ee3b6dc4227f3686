import { Blob as SystemBlob } from 'node:buffer'
import { vi } from 'vitest'

type Load = (url: string, options: { headers: Headers }) => Promise<Response>

/** Answers for the network when the app loads a file. Where `load` fails, the browser gets nothing. */
export function fakeNetwork(load: Load): void {
  class FakeRequest {
    onload = () => {}
    onloadend = () => {}
    onprogress = (_: { loaded: number; total: number }) => {}
    status = 0
    response: Blob | null = null
    #url = ''
    readonly #headers = new Headers()
    #answer = new Response()
    #isAborted = false

    open(_method: string, url: string): void {
      this.#url = url
    }

    setRequestHeader(name: string, value: string): void {
      this.#headers.set(name, value)
    }

    getAllResponseHeaders(): string {
      return [...this.#answer.headers].map(line => `${line.join(': ')}\r\n`).join('')
    }

    abort(): void {
      this.#isAborted = true
      this.onloadend()
    }

    send(): void {
      void this.#load().then(
        () => this.#isAborted || this.onload(),
        () => this.onloadend(),
      )
    }

    async #load(): Promise<void> {
      this.#answer = await load(this.#url, { headers: this.#headers })
      this.status = this.#answer.status
      const total = Number(this.#answer.headers.get('Content-Length'))
      const reader = this.#answer.body?.getReader()
      const parts: Uint8Array[] = []
      let loaded = 0
      for (let part = await reader?.read(); part?.value; part = await reader?.read()) {
        parts.push(part.value)
        loaded += part.value.length
        this.onprogress({ loaded, total })
        if (this.#isAborted) return reader?.cancel()
      }
      // That of a page made by jsdom goes into no response.
      this.response = new SystemBlob(parts) as Blob
    }
  }
  vi.stubGlobal('XMLHttpRequest', FakeRequest)
}
