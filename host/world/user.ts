import { diamondsAt } from './levels'

/** A film of an album. Its length in milliseconds. */
export interface Film {
  angle: number
  duration: number
  width: number
  height: number
  cover: string
  url: string
}

/** A user as the platform's services tell of them. Whole numbers and texts exactly as clients expect them. */
export interface User {
  id: number
  nick: string
  portrait: string
  live_cover: string
  /** 1 man, 0 woman */
  gender: number
  birth: string
  location: string
  hometown: string
  profession: string
  description: string
  emotion: string
  education: string
  height: number
  level: number
  zlevel: number
  /** Diamonds given. */
  consume: number
  register_at: number
  new_user: number
  gmutex: number
  norta_verify: number
  verified: number
  verified_reason: string
  /** 2: the account has been closed. */
  updated: number
  is_manager: number
  role: number
  num_followers: number
  num_followings: number
  num_mutuals: number
  app_name: string
  third_platform: string
  albums: string[]
  private_albums: string[]
  videos: Film[]
  private_videos: Film[]
  like_tags: string[]
  medals: unknown[]
  noble: { level: number; name: string; icon: string; icon_long: string; nick_color: string }
  is_private_friend: boolean
}

export function makeUser(own: Partial<User> & { id: number; nick: string }): User {
  return {
    portrait: '',
    live_cover: '',
    gender: 0,
    birth: '2000-01-01',
    location: '上海',
    hometown: '上海',
    profession: '',
    description: '',
    emotion: '',
    education: '',
    height: 0,
    level: 1,
    zlevel: 0,
    consume: diamondsAt(own.level ?? 1),
    register_at: 1_700_000_000,
    new_user: 0,
    gmutex: 0,
    norta_verify: 0,
    verified: 0,
    verified_reason: '',
    updated: 0,
    is_manager: 0,
    role: 0,
    num_followers: 0,
    num_followings: 0,
    num_mutuals: 0,
    app_name: 'lorvan',
    third_platform: '',
    albums: own.portrait ? [own.portrait] : [],
    private_albums: [],
    videos: [],
    private_videos: [],
    like_tags: [],
    medals: [],
    noble: { level: 0, name: '', icon: '', icon_long: '', nick_color: '' },
    is_private_friend: false,
    ...own,
  }
}
