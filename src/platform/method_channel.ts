import { type HostCallHandler, hostPort } from './host_port'

/** A named road to one area of the host. */
export class MethodChannel {
  constructor(readonly name: string) {}

  /** Fails when the host refuses, fails or does not know the method. */
  invoke(method: string, args: unknown = null): Promise<unknown> {
    return hostPort.call(this.name, method, args)
  }

  /** For calls whose answer nobody needs: a failure goes to the guarded zone, not to the caller. */
  send(method: string, args: unknown = null): void {
    void this.invoke(method, args)
  }

  /** One handler a channel. The returned function removes it, unless a newer one took its place. */
  setHandler(handler: HostCallHandler): () => void {
    return hostPort.handle(this.name, handler)
  }
}
