import { nativeLogError } from '../log'
import { type HostCallHandler, hostPort } from './host_port'

/** A named road to one area of the host. */
export class MethodChannel {
  constructor(readonly name: string) {}

  /** Fails when the host refuses, fails or does not know the method. */
  invoke(method: string, args: unknown = null): Promise<unknown> {
    return hostPort.call(this.name, method, args)
  }

  /** As `invoke`, but a failure is a log line and gives null. */
  async attempt(method: string, args: unknown = null): Promise<unknown> {
    try {
      return await this.invoke(method, args)
    } catch (error) {
      nativeLogError(`lorvan == ${this.name} ${method} failed: ${error}`)
      return null
    }
  }

  /** For calls whose answer nobody needs. */
  send(method: string, args: unknown = null): void {
    void this.attempt(method, args)
  }

  /** One handler a channel. The returned function removes it, unless a newer one took its place. */
  setHandler(handler: HostCallHandler): () => void {
    return hostPort.handle(this.name, handler)
  }
}
