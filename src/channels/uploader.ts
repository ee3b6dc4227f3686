import { isObject, textOf } from '../models/record'
import { MethodChannel } from '../platform/host/method_channel'
import { nativeLogDebug } from '../platform/log'

const files = new MethodChannel('norta_uploader')
const logs = new MethodChannel('norta_log_uploader')
const logEvents = new MethodChannel('norta_log_uploader_url')

/** Where the host uploads to. All three are addresses of services. */
interface UploadServices {
  tokenUrl: string
  queryStatusUrl: string
  updateResultUrl: string
}

/** Prepares the host's uploaders of files and of logs. */
export function initUploaders(services: UploadServices): void {
  logs.send('init', { bizName: 'lorvan', ...services })
  files.send('init', { bizName: 'lorvan_video', tokenUrl: services.tokenUrl })
}

/**
 * Uploads a file of the phone and gives its public address; empty when that failed. `type` is "mp4" for videos and
 * the file's extension for pictures.
 */
export async function uploadFile(filePath: string, type: string): Promise<string> {
  return textOf(await files.invoke('upload', { filePath, type, opt: '', queryParams: null, headers: null }))
}

/** From now on a shake of the phone uploads the app's logs. */
export function registerShake(): void {
  logs.send('registerShake')
}

export function unregisterShake(): void {
  logs.send('unRegisterShake')
}

/** `url`: where the uploaded logs can be fetched; empty when the host does not say. */
export type LogUploadEvent =
  { event: 'start' } | { event: 'result'; url: string } | { event: 'failed'; why: string }

/**
 * Tells how an upload of the logs goes. The host calls "onEvent" with a map that has "event" "start", or "result" and
 * "url"; or with the text of a failure. The function given back ends it.
 */
export function onLogUpload(listener: (event: LogUploadEvent) => void): () => void {
  return logEvents.setHandler((_, args) => {
    if (typeof args === 'string') listener({ event: 'failed', why: args })
    if (!isObject(args)) return
    nativeLogDebug(`Doing Map: ${JSON.stringify(args)}`)
    if (args.event === 'start') listener({ event: 'start' })
    if (args.event === 'result') listener({ event: 'result', url: textOf(args.url) })
  })
}
