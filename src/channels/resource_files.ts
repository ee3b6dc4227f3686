import { isObject, textOf } from '../models/record'
import { MethodChannel } from '../platform/host/method_channel'

const channel = new MethodChannel('lvlive.resources')

/** Files that the client hands to the host's kits, by names relative to one folder of the app. */
export class ResourceFiles {
  /** Where a file or a folder lies for the host; '' when it is not there. */
  static async fileFor(name: string): Promise<string> {
    return pathOf(await channel.invoke('fileFor', { name }))
  }

  /** Writes a file with the folders that it needs. Fails when there is no room for it. */
  static async write(name: string, base64: string): Promise<void> {
    if (!pathOf(await channel.invoke('write', { name, data: base64 })))
      throw new Error('The host kept no file')
  }
}

function pathOf(answer: unknown): string {
  return isObject(answer) ? (textOf(answer.path) ?? '') : ''
}
