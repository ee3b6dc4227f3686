import { type HostCallHandler, hostPort } from './host_port'
import { nativeLogError } from './log'

/** A named road to one area of the host. */
export class MethodChannel {
  constructor(readonly name: string) {}

  /** Fails when the host refuses, fails or does not know the method. */
  invoke(method: string, args: unknown = null): Promise<unknown> {
    return hostPort.call(this.name, method, args)
  }

  /** For calls whose answer nobody needs: a failure is a log line. */
  send(method: string, args: unknown = null): void {
    this.invoke(method, args).catch(error =>
      nativeLogError(`lorvan == ${this.name} ${method} failed: ${error}`),
    )
  }

  /** One handler a channel. The returned function removes it, unless a newer one took its place. */
  setHandler(handler: HostCallHandler): () => void {
    return hostPort.handle(this.name, handler)
  }
}
