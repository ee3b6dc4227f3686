import { MethodChannel } from '../platform/host/method_channel'

/** An event: its name under "eid", and its own fields. */
type TrackingFields = Record<string, unknown>

const channel = new MethodChannel('norta_data_analytics')

/** Hands tracking events to the host, which stores and uploads them. Nobody waits for it. */
export class AnalyticsTracker {
  /** Tells the host where the events go. */
  static init(uploadUrl: string): void {
    channel.send('init', { uploadUrl, needUpload: true })
  }

  static trackClick(fields: TrackingFields): void {
    AnalyticsTracker.#track('click', fields)
  }

  static trackVisit(fields: TrackingFields): void {
    AnalyticsTracker.#track('visit', fields)
  }

  static trackAction(fields: TrackingFields): void {
    AnalyticsTracker.#track('action', fields)
  }

  static send(event: TrackingFields): void {
    channel.send('track', event)
  }

  static #track(etype: string, fields: TrackingFields): void {
    AnalyticsTracker.send({ etype, isRealTime: true, path: false, ...fields })
  }
}
