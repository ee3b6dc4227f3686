import { firstBroadcaster } from './cast'

export function makeBanners(site: string): { image: string; link: string }[] {
  const links = [
    `${site}web/newcomers`,
    `lorvan://pname=personalhome&user=${firstBroadcaster}`,
    `${site}web/help`,
  ]
  return links.map((link, index) => ({ image: `${site}banners/b0${index + 1}.webp`, link }))
}
