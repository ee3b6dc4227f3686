import type { JsonObject } from '../models/record'
import { MethodChannel } from '../platform/host/method_channel'
import { decodeAnswer } from './base_channel'

const channel = new MethodChannel('kadu.video.bridge')

/** What the host does with a video of the phone before its upload. A host that cannot answers an empty map. */
export class VideoAlbumBridge {
  /** The answer holds "duration" in milliseconds, "angle", "height" and "width". */
  static getVideoInfo(path: string): Promise<JsonObject> {
    return ask('getVideoInfo', path)
  }

  /** Takes a picture from the video for its cover: "albumPath". */
  static getVideoAlbum(path: string): Promise<JsonObject> {
    return ask('getVideoAlbum', path)
  }

  /** Makes the file that is to be uploaded: "outputVideoPath". It takes a while. */
  static dealVideo(path: string): Promise<JsonObject> {
    return ask('dealVideo', path)
  }
}

async function ask(method: string, path: string): Promise<JsonObject> {
  return decodeAnswer(await channel.invoke(method, { path }))
}
