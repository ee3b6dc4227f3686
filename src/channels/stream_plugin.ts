import { anything, isObject, type JsonObject, readRecord } from '../models/record'
import { MethodChannel } from '../platform/host/method_channel'

const channel = new MethodChannel('kadu/stream_plugin')

type FirstFrameListener = (videoWidth: number, videoHeight: number) => void

interface PushOptions {
  /** The user who broadcasts. */
  anchorUid: number
  liveType?: string
  slotId?: number
}

/**
 * The host's camera, its beauty filters, and the streams that it sends and plays. A pusher sends, a puller plays;
 * the id of either is also the id of its picture. Failures reach the caller unless an operation says otherwise.
 */
export class StreamPlugin {
  static #firstFrameListeners = new Map<number, FirstFrameListener>()
  static #previewFirstFrame: (() => void) | null = null
  static #listening = false

  /** Gives the id of the new pusher. */
  static async createPusher(): Promise<number> {
    return idOf(await channel.invoke('createPusher'))
  }

  /** `onFirstFrame` runs once, and only for the latest preview. */
  static startPreview(
    pusherId: number,
    stream: string,
    roomId: string,
    onFirstFrame: (() => void) | null = null,
  ): Promise<unknown> {
    StreamPlugin.#previewFirstFrame = onFirstFrame
    StreamPlugin.#listen()
    return channel.invoke('startPreview', { id: pusherId, stream, roomid: roomId })
  }

  static stopPreview(pusherId: number): Promise<unknown> {
    return channel.invoke('stopPreview', { id: pusherId })
  }

  static startPushVideoStream(
    pusherId: number,
    stream: string,
    roomId: string,
    { anchorUid, liveType = 'live', slotId = 0 }: PushOptions,
  ): Promise<unknown> {
    return channel.invoke('startPushVideoStream', {
      id: pusherId,
      stream,
      roomid: roomId,
      anchor: String(anchorUid),
      live_type: liveType,
      slot_id: slotId,
    })
  }

  static stopPushStream(pusherId: number): Promise<unknown> {
    return channel.invoke('stopPushStream', { id: pusherId })
  }

  static releasePusher(pusherId: number): Promise<unknown> {
    return channel.invoke('releasePusher', { id: pusherId })
  }

  /** Changes between the front and the back camera. Nobody waits for it. */
  static switchCameraFacing(pusherId: number): void {
    channel.send('switchCameraFacing', { id: pusherId })
  }

  /** Turns mirroring on or off; 1 when the sent picture is mirrored now. */
  static async enableVideoMirror(pusherId: number): Promise<number> {
    const answer = await channel.invoke('enableVideoMirror', { id: pusherId })
    return isObject(answer) ? Number(answer.mirror ?? 0) : 0
  }

  /** `path`: the folder of an unpacked filter. Nobody waits for it. */
  static setFilterType(path: string, pusherId: number): void {
    channel.send('setFilterType', { path, id: pusherId })
  }

  /** The strength of the filter, from 0 to 100. Nobody waits for it. */
  static setParamFilter(value: number, pusherId: number): void {
    channel.send('setParamFilter', { value: value * 0.01, id: pusherId })
  }

  /** The strength of one kind of beauty, from 0 to 100. Nobody waits for it. */
  static setParamNortaBeauty(type: number, value: number, pusherId: number): void {
    channel.send('setParamNortaBeauty', { type, value: value * 0.01, id: pusherId })
  }

  /** What the host can do: "support_filter" and "support_self_face". */
  static showBeautySetting(pusherId: number): Promise<JsonObject | null> {
    return askMap('showBeautySetting', pusherId)
  }

  /** The quality of the upload comes under "stauts", spelled like this. */
  static getNetworkStatus(pusherId: number): Promise<JsonObject | null> {
    return askMap('getNetworkStatus', pusherId)
  }

  /** Gives the id of the new puller. */
  static async createPuller(): Promise<number> {
    return idOf(await channel.invoke('createPuller'))
  }

  /** Warms up a stream that may be shown next. */
  static preCreatePuller(stream: string): void {
    channel.send('preCreatePuller', { stream_adr: stream })
  }

  /** False when the host fails. */
  static startPullStream(pullerId: number, stream: string): Promise<boolean> {
    return channel.invoke('startPullStream', { id: pullerId, stream }).then(
      () => true,
      () => false,
    )
  }

  /** Never fails: null when the host does. */
  static stopPullStream(pullerId: number): Promise<unknown> {
    return channel.attempt('stopPullStream', { id: pullerId })
  }

  /** Never fails: null when the host does. */
  static releasePuller(pullerId: number): Promise<unknown> {
    return channel.attempt('releasePuller', { id: pullerId })
  }

  /** Text for the person who tests. */
  static async getDebugInfo(pullerId: number): Promise<string> {
    return String((await channel.invoke('getDebugInfo', { id: pullerId })) ?? '')
  }

  /** Tells the size of a puller's first picture. Clear it with null before the puller is released. */
  static setFirstFrameListener(pullerId: number, listener: FirstFrameListener | null): void {
    StreamPlugin.#listen()
    if (listener) StreamPlugin.#firstFrameListeners.set(pullerId, listener)
    else StreamPlugin.#firstFrameListeners.delete(pullerId)
  }

  static #listen(): void {
    if (StreamPlugin.#listening) return
    StreamPlugin.#listening = true
    channel.setHandler((method, args) => {
      if (method === 'onFirstFrame' && isObject(args)) {
        const listener = StreamPlugin.#firstFrameListeners.get(Number(args.id))
        listener?.(Number(args.videoW), Number(args.videoH))
      } else if (method === 'onPushPreviewFirstFrame') {
        const callback = StreamPlugin.#previewFirstFrame
        StreamPlugin.#previewFirstFrame = null
        callback?.()
      }
      return null
    })
  }
}

function idOf(answer: unknown): number {
  if (!isObject(answer) || typeof answer.id !== 'number') throw new TypeError('The host gave no id')
  return answer.id
}

/** Some hosts give a map as its JSON text. */
const MapOrText = anything.orText()

async function askMap(method: string, pusherId: number): Promise<JsonObject | null> {
  const answer = readRecord(MapOrText, await channel.invoke(method, { id: pusherId }))
  return isObject(answer) ? answer : null
}
