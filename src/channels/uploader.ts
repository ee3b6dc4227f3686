import { textOf } from '../models/record'
import { MethodChannel } from '../platform/method_channel'

const files = new MethodChannel('norta_uploader')
const logs = new MethodChannel('norta_log_uploader')

/** Where the host uploads to. All three are addresses of services. */
export interface UploadServices {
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
