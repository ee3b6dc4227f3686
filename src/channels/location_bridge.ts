import { isObject, type RecordOf, record, text } from '../models/record'
import { MethodChannel } from '../platform/host/method_channel'

const channel = new MethodChannel('kadu.location.bridge')

/** Where the phone is. All of it is text, the coordinates too. */
export const DeviceLocation = record(
  { location: text, province: text, city: text, latitude: text, longitude: text },
  { prints: ['location', 'province', 'city'] },
)
  .prepare(json =>
    isObject(json)
      ? { ...json, location: json.country ?? json.locationInfo, province: json.state ?? json.province }
      : json,
  )
  .orText()
export type DeviceLocation = RecordOf<typeof DeviceLocation>

export class LocationBridge {
  /** Looks for the place once; `getLocation` then knows it. */
  static async startOnceLocation(): Promise<void> {
    if (!isObject(await channel.invoke('startOnceLocation'))) throw new TypeError('No location was started')
  }

  /** Null while the host knows no place. Fails for an answer that is no location. */
  static async getLocation(): Promise<DeviceLocation | null> {
    return DeviceLocation.fromJson(await channel.invoke('getLocation', { page: '' }))
  }
}
