import { isObject, type JsonObject } from '../models/record'
import { MethodChannel } from '../platform/host/method_channel'
import { readJson } from '../platform/host/port_text'
import { nativeLogError, nativeLogInfo } from '../platform/log'

export const baseChannel = new MethodChannel('kadu.base.bridge')

/** A host answers with a map or with its JSON text. Anything else counts as an empty map. */
export function decodeAnswer(answer: unknown): JsonObject {
  if (typeof answer !== 'string') return isObject(answer) ? answer : {}
  const decoded: unknown = readJson(answer)
  if (!isObject(decoded)) throw new TypeError('The answer is no JSON object')
  return decoded
}

/** A toast drawn by the host. An absent or empty label, and the text "null", show nothing. Nobody waits for it. */
export function makeToast(label: string | null | undefined, { type = 0 } = {}): void {
  if (label && label !== 'null') baseChannel.send('makeToast', { label, type })
}

/** Leaves for the app's page in the phone's store. Fails when the store does not open. */
export async function openAppStoreDetailPage(): Promise<void> {
  await baseChannel.invoke('openAppStoreDetailPage', {})
}

/** Raises the soft keyboard. Nobody waits for it. */
export function showKeyboard(): void {
  baseChannel.send('showKeyboard', {})
}

interface KitOrder {
  order: string | null
  is_first_charge: boolean | null
}

interface WxPayOrder extends KitOrder {
  noncestr: string | null
  partnerid: string | null
  prepayid: string | null
  sign: string | null
  timestamp: string
}

interface AliPayOrder extends KitOrder {
  data: string | null
}

/**
 * Lets the user pay an order in WeChat. False when they turn back, for which some hosts answer null. Null when the host
 * fails or gives nonsense: nobody knows then.
 */
export const wxPay = (order: WxPayOrder): Promise<boolean | null> => pay('wxPay', order)

/** The same in Alipay. */
export const aliPay = (order: AliPayOrder): Promise<boolean | null> => pay('aliPay', order)

async function pay(method: string, order: KitOrder): Promise<boolean | null> {
  try {
    const { result } = decodeAnswer(await baseChannel.invoke(method, order))
    nativeLogInfo(`lorvan == recharge ${method} second: ${result}`)
    return result === true
  } catch (error) {
    nativeLogError(`lorvan == recharge ${method} failed: ${error}`)
    return null
  }
}

/** Lets the host probe streams that may be played soon. Nobody waits for it. */
export function probeLiveStreams(urls: string[]): void {
  if (urls.length > 0) baseChannel.send('probeLiveStream', { urls })
}

/** Sends a request to a service. The host takes the address from the key and adds its own headers. */
export function askHost(
  method: 'ntHttpGet' | 'ntHttpPost',
  key: string,
  params?: JsonObject,
): Promise<unknown> {
  return baseChannel.invoke(method, { key, url: null, headers: null, params: params ?? null })
}

/** Calls back each time the host has learnt the addresses of the services. */
export function onServiceInfoInited(listener: () => void): void {
  baseChannel.setHandler(method => {
    if (method === 'serviceInfoInited') listener()
  })
}

/** Lets an iPhone's host track what it sees by itself. Nobody waits for it. */
export function initAopTrack(): void {
  baseChannel.send('initAopTrack')
}

interface CrashRecord {
  exception: string
  context: string
  silent: boolean
  stack: string
}

/** Tells of an error that nothing handled. Nobody waits for it, and a failure of it is not told, too. */
export function reportCrash(crash: CrashRecord): void {
  baseChannel.invoke('onCrash', crash).catch(() => {})
}

/** Whether something is switched on for this version of the app; null where the host does not say. */
export async function getFeatureSwitch(key: string): Promise<boolean | null> {
  const answer = await baseChannel.attempt('getFeatureSwitch', { key })
  return isObject(answer) && typeof answer.switch === 'boolean' ? answer.switch : null
}

/** Turns to the test servers or back, from the next start on. Can fail. */
export async function switchEnvironment(toTest: boolean): Promise<void> {
  await baseChannel.invoke('switchEnvironment', { value: toTest })
}

/** Whether this is a build for load tests. A host that fails to say so has none. */
export async function isStressTest(): Promise<boolean> {
  return (await baseChannel.attempt('isStressTest', {})) === true
}

/** The parameters that the host adds to every request; "cv" names this version of the app. Can fail. */
export async function getAtom(): Promise<JsonObject> {
  const answer = await baseChannel.invoke('getAtom', {})
  return isObject(answer) ? answer : {}
}

/** The name of the server environment; "test" is the test one, null an unknown one. */
export function getEnvironment(): Promise<unknown> {
  return baseChannel.attempt('getEnvironment', {})
}

/** The address of a service, for those who call it themselves. Empty or null while the host knows none. */
export async function getServiceUrl(key: string): Promise<string | null> {
  return (await baseChannel.invoke('getServiceInfoAimUrl', { key })) as string | null
}
