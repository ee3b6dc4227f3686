import { Kept } from '../kept'
import type { Film, User } from '../world/user'

const reviewTime = 60_000
const albums = ['albums', 'videos', 'private_albums', 'private_videos'] as const

const addressOf = (item: string | Film) => (typeof item === 'string' ? item : item.url)
const itemsOf = (user: Partial<User>) =>
  albums.flatMap<string | Film>(name => user[name] ?? []).map(addressOf)

/** When each picture and film came that was not there before. */
const arrivals = new Kept<Record<string, number>>('arrivals', {})

/** Looks at what is new in the albums of this user. */
export function reviewAlbums(user: User, changes: Partial<User>): void {
  const known = itemsOf(user)
  const fresh = itemsOf(changes).filter(address => !known.includes(address))
  arrivals.value = { ...arrivals.value, ...Object.fromEntries(fresh.map(address => [address, Date.now()])) }
}

/** The albums as others may see them. */
export function reviewedAlbums(user: User): Partial<User> {
  const isReviewed = (item: string | Film) =>
    Date.now() - (arrivals.value[addressOf(item)] ?? 0) >= reviewTime
  return Object.fromEntries(albums.map(name => [name, [...user[name]].filter(isReviewed)]))
}
