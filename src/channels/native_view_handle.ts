import type { MethodChannel } from '../platform/method_channel'

/** Where an embedded native view lies, in CSS pixels. */
export interface ViewFrame {
  width: number
  height: number
  top?: number
}

/** A native view that the host draws into a page. */
export class NativeViewHandle {
  constructor(
    readonly key: string,
    readonly channel: MethodChannel,
  ) {}

  /** A host that cannot place it leaves it where it is. */
  async setViewFrame({ width, height, top = 0 }: ViewFrame): Promise<void> {
    await this.channel.invoke('setUIKitViewFrame', { key: this.key, top, width, height }).catch(() => {})
  }
}
