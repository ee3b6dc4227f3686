import { isObject, type JsonObject } from '../models/record'
import { MethodChannel } from '../platform/method_channel'
import { readJson } from '../platform/port_text'

export const baseChannel = new MethodChannel('kadu.base.bridge')

/** A host answers with a map or with its JSON text. Anything else counts as an empty map. */
export function decodeAnswer(answer: unknown): JsonObject {
  if (typeof answer !== 'string') return isObject(answer) ? answer : {}
  const decoded: unknown = readJson(answer)
  if (!isObject(decoded)) throw new TypeError('The answer is no JSON object')
  return decoded
}

/** A toast drawn by the host. An absent or empty label, and the text "null", show nothing. */
export async function makeToast(label: string | null | undefined, { type = 0 } = {}): Promise<void> {
  if (!label || label === 'null') return
  await baseChannel.invoke('makeToast', { label, type })
}

/** Leaves for the app's page in the phone's store. */
export function openAppStoreDetailPage(): void {
  baseChannel.send('openAppStoreDetailPage', {})
}
