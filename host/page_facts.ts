import type { Host } from './host'
import { progress } from './world/levels.ts'

/** What the platform's own pages know of whoever opens them, as part of their address. */
export interface PageFacts {
  uid: number
  level: number
  /** Points within the level: how many they have, and how many it takes. */
  points: number
  pointsNeeded: number
  fans: number
  broadcasterLevel: number
  /** The best of last week. */
  starUid: number
  lives: { id: string; uid: number; nick: string; portrait: string }[]
}

const nobody: PageFacts = {
  uid: 0,
  level: 1,
  points: 0,
  pointsNeeded: 200,
  fans: 0,
  broadcasterLevel: 1,
  starUid: 2001,
  lives: [],
}

const name = 'facts'
const choice = 9

/** Before the login, and on other sites, a page is told nothing. */
export function addFacts(address: string, { world, session }: Host): string {
  const user = world.people.find(session.savedUid)
  const url = new URL(address)
  if (!user || !address.startsWith(`${world.site}web/`)) return address
  const { id: uid, consume, num_followers: fans, zlevel } = user
  const { level, current: points, total: pointsNeeded } = progress(consume)
  const lives = world.rooms
    .live()
    .filter(({ room }) => room.creator.id !== uid)
    .slice(0, choice)
    .map(({ room: { id, creator } }) => ({
      id,
      uid: creator.id,
      nick: creator.nick,
      portrait: creator.portrait,
    }))
  const starUid = world.weekStars[0] ?? nobody.starUid
  const facts: PageFacts = {
    uid,
    level,
    points,
    pointsNeeded,
    fans,
    broadcasterLevel: zlevel,
    starUid,
    lives,
  }
  url.searchParams.set(name, JSON.stringify(facts))
  return url.href
}

const readLive = (live: Record<string, unknown>) => ({
  id: String(live.id),
  uid: Number(live.uid),
  nick: String(live.nick),
  portrait: String(live.portrait),
})

/** A page can be opened without the app, and by anybody. */
export function factsIn(url: URL): PageFacts {
  const facts = { ...nobody }
  try {
    const given = JSON.parse(url.searchParams.get(name) ?? '{}')
    for (const [key, value] of Object.entries(nobody)) {
      if (typeof value === 'number') Object.assign(facts, { [key]: Number(given[key] ?? value) })
    }
    if (Array.isArray(given.lives)) facts.lives = given.lives.map(readLive)
  } catch {
    // Its reader is nobody.
  }
  return facts
}
