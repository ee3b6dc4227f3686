import { firstBroadcaster } from './cast'
import type { World } from './world'

const pages = ['voices', 'newcomers', 'guardians', 'weekend', 'convention']

/** The pictures at the top of the hall, and where they lead: the first to its singer's room while she is live. */
export function banners({ site, rooms }: World): { image: string; link: string }[] {
  const room = rooms.ofUser(firstBroadcaster)
  const singer = room && `lorvan://pname=open_live&live=${room.id}&user=${firstBroadcaster}&from=banner`
  return pages.map((page, index) => ({
    image: `${site}banners/b${index + 1}.webp`,
    link: (index === 0 && singer) || `${site}web/${page}`,
  }))
}
