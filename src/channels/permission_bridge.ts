import { isObject } from '../models/record'
import { MethodChannel } from '../platform/host/method_channel'

const channel = new MethodChannel('kadu.permission.bridge')

/** The phone's run-time permissions. */
export class PermissionBridge {
  /** What the app needs from its first page on. Android only. */
  static async checkStartPermission(): Promise<void> {
    await channel.invoke('checkStartPermission', { reason: '' })
  }

  /** Android only. */
  static async checkLocationPermission(): Promise<void> {
    await channel.invoke('checkLocationPermission', { reason: '' })
  }

  /** `reason` is shown to the user. False only when access is refused. */
  static async checkStoragePermission(reason: string): Promise<boolean> {
    return openedText(await channel.invoke('checkStoragePermission', { reason })) !== 'false'
  }

  /** Camera and microphone. True only when both are granted. */
  static async checkLivePermission(): Promise<boolean> {
    return openedText(await channel.invoke('checkLivePermission', { reason: '' })) === 'true'
  }
}

/** Hosts answer "opened" as a truth value or as its text. */
function openedText(answer: unknown): string {
  return isObject(answer) ? String(answer.opened) : ''
}
