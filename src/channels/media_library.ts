import { details, int, isObject, type RecordOf, readRecord, record, text, textOf } from '../models/record'
import { MethodChannel } from '../platform/host/method_channel'
import { MOST } from '../platform/limits'

const channel = new MethodChannel('lvlive.media')

export type MediaSource = 'gallery' | 'camera'

export const MediaFile = record({
  /** Where it lies on the phone: for the uploader. */
  path: text.or(''),
  /** Where the page can show it, and read it for a crop. */
  url: text.or(''),
  /** Bytes. */
  size: int.or(0),
  /** `duration`: of a video, in milliseconds. */
  ...details({ width: int.or(0), height: int.or(0), duration: int.or(0) }),
})
export type MediaFile = RecordOf<typeof MediaFile>

/** The phone's gallery and camera. */
export class MediaLibrary {
  /**
   * Lets the user choose or take one. Null when they turn back; fails when access is refused. A larger picture than the
   * client should open comes scaled down: a phone's camera makes some that fill the memory of a web view.
   */
  static async pick(kind: 'image' | 'video', source: MediaSource): Promise<MediaFile | null> {
    const file = readRecord(MediaFile, await channel.invoke('pick', { kind, source, pixels: MOST.pixels }))
    return file?.path ? file : null
  }

  /** Writes a picture that the client has made and gives its path. Fails when there is no room for it. */
  static async save(base64: string, extension: string): Promise<string> {
    const answer = await channel.invoke('save', { data: base64, extension })
    const path = isObject(answer) ? textOf(answer.path) : ''
    if (!path) throw new Error('The host kept no file')
    return path
  }
}
