import { baseChannel } from '../channels/base_channel'
import { isObject } from '../models/record'

export class UrlBuilder {
  /** Adds the parameters by which the platform's web pages know the user and the phone. They go in as they are. */
  static async withCommonParams(url: string | null | undefined): Promise<string> {
    if (!url) return ''
    const common = await baseChannel.invoke('getAtom', {})
    if (!isObject(common)) return url
    const pairs = Object.entries(common).filter(([, value]) => value !== null && value !== undefined)
    return `${url}${url.includes('?') ? '&' : '?'}${pairs.map(([key, value]) => `${key}=${value}`).join('&')}`
  }
}
