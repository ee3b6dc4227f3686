/** Someone asks or tells something, and what listeners say to it. */
export interface Exchange {
  host: string
  guests: string[]
}

/** Phrases are parted by "/"; one may stand at the end of a line. */
export const phrases = (text: string): string[] => text.replaceAll('\n', '').split('/').filter(Boolean)

/** One exchange a line: what the host says, then ">" and the replies. */
export const exchanges = (text: string): Exchange[] =>
  text
    .trim()
    .split('\n')
    .map(line => {
      const [host = '', guests = ''] = line.split('>')
      return { host, guests: phrases(guests) }
    })
