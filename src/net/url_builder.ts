import { getAtom } from '../channels/base_channel'

/** An address with more parameters, whether it has some or none. They go in as they are. */
export function withQuery(url: string, query: string): string {
  return `${url}${url.includes('?') ? '&' : '?'}${query}`
}

export class UrlBuilder {
  /** Adds the parameters by which the platform's web pages know the user and the phone. They go in as they are. */
  static async withCommonParams(url: string | null | undefined): Promise<string> {
    if (!url) return ''
    const common = Object.entries(await getAtom())
    const pairs = common.filter(([, value]) => value !== null && value !== undefined)
    return pairs.length === 0 ? url : withQuery(url, pairs.map(([key, value]) => `${key}=${value}`).join('&'))
  }
}
