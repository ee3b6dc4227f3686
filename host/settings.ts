import { Faults } from './faults'
import { type RoomWish, readWishes } from './rooms/room_wishes'
import { type AccountState, accountStates } from './world/accounts'
import { type CodeTrouble, codeTroubles } from './world/codes'

/** What the address of the stand-in host can ask for. The README beside this file explains each. */
export interface HostSettings {
  platform: 'android' | 'ios'
  /** What the status bar and the home line cover; without it only a drawn phone has them. */
  insets: [top: number, bottom: number] | null
  /** Who is signed in at the start; 0: whoever was when the page was left. */
  user: number
  /** Texts of links that arrive, and the seconds until they do. */
  push: string
  link: string
  after: number
  sessionExpired: boolean
  deletionPending: boolean
  account: ReadonlySet<AccountState>
  codes: ReadonlySet<CodeTrouble>
  /** What becomes of those who want to be broadcasters. */
  application: 'accepted' | 'refused'
  upgrade: 'none' | 'offered' | 'forced'
  /** Host and services give only what clients need. */
  givesLeast: boolean
  /** After how many milliseconds the service addresses are known. */
  addressesAfter: number
  /** Draws pictures beneath the client's page, as a native host does. */
  drawsBeneath: boolean
  oneKey: boolean
  permissions: boolean
  testBuild: boolean
  audit: boolean
  rooms: number
  /** Strangers who follow each account that has been here for long. */
  fans: number
  /** More lines in the longest private conversation. */
  letters: number
  /** What everyone has in the wallet at first. */
  diamonds: number
  /** The noble rank of the phone's owner. */
  noble: number
  /** What the phone's owner has given each broadcaster today. */
  given: number
  /** "empty": nobody has given anything yet. */
  boards: 'full' | 'empty'
  /** The other apps on the phone. */
  apps: Set<string>
  room: Set<RoomWish>
  /** How many seconds a PK lasts. */
  pk: number
  /** Messages in a second, for a minute after a room is entered. */
  flood: number
  faults: Faults
}

export function readSettings(search: string): HostSettings {
  const given = new URLSearchParams(search)
  const count = (name: string, otherwise: number) => {
    const value = Number(given.get(name) ?? otherwise)
    return Number.isSafeInteger(value) && value >= 0 ? value : otherwise
  }
  const choice = <T extends string>(name: string, choices: readonly [T, ...T[]]) =>
    choices.find(one => one === given.get(name)) ?? choices[0]
  const some = <T extends string>(name: string, choices: readonly T[]) =>
    new Set(choices.filter(one => given.get(name)?.split(',').includes(one)))
  const givesLeast = given.get('answers') === 'least'
  const addresses = choice('addresses', ['known', 'late', 'unknown'])
  return {
    platform: choice('platform', ['android', 'ios']),
    insets: readInsets(given.get('insets') ?? ''),
    user: count('user', 0),
    push: given.get('push') ?? '',
    link: given.get('link') ?? '',
    after: count('after', 0),
    sessionExpired: given.get('session') === 'expired',
    deletionPending: given.get('deletion') === 'pending',
    account: some('account', accountStates),
    codes: some('codes', codeTroubles),
    application: choice('application', ['accepted', 'refused']),
    upgrade: choice('upgrade', ['none', 'offered', 'forced']),
    givesLeast,
    addressesAfter: { known: givesLeast ? 8000 : 0, late: 2500, unknown: Infinity }[addresses],
    drawsBeneath: given.get('pictures') === 'beneath',
    oneKey: given.get('onekey') !== 'off',
    permissions: given.get('permissions') !== 'refused',
    testBuild: given.get('build') === 'test',
    audit: given.get('audit') === 'on',
    rooms: count('rooms', 40),
    fans: count('fans', 60),
    letters: count('letters', 0),
    diamonds: count('diamonds', 8888),
    noble: count('noble', 0),
    given: count('given', 0),
    boards: choice('boards', ['full', 'empty']),
    apps: new Set((given.get('apps') ?? 'weixin,qq').split(',')),
    room: readWishes(given.get('room') ?? ''),
    pk: Math.max(1, count('pk', 300)),
    flood: count('flood', 0),
    faults: new Faults(given.get('fault') ?? ''),
  }
}

function readInsets(text: string): HostSettings['insets'] {
  const [, top, bottom] = /^(\d+),(\d+)$/.exec(text) ?? []
  return top && bottom ? [Number(top), Number(bottom)] : null
}
