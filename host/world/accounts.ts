import { Kept } from '../kept'
import { Refusal } from '../refusal'
import type { People } from './people'

/** These numbers belong to the ids 1000 to 9999, so 13800001001 is user 1001. */
const firstNumber = 13_800_000_000

const thirdPartyUsers: Record<string, { id: number; nick: string }> = {
  weixin: { id: 1101, nick: '微信用户' },
  qq: { id: 1102, nick: 'QQ用户' },
  apple: { id: 1103, nick: 'Apple用户' },
}

interface BoundPhone {
  number: string
  /** When it took the place of another one; 0 for the first. */
  changedAt: number
}

/** What the address can make of the account of whoever is logged in. */
export const accountStates = ['unbound', 'changed', 'verified'] as const
export type AccountState = (typeof accountStates)[number]

const day = 86_400_000
/** Days between two changes of a phone. */
const changePause = 30

interface AccountSettings {
  deletionPending: boolean
  account: ReadonlySet<AccountState>
}

/** Who may log in, their phones, and accounts about to be deleted. */
export class Accounts {
  readonly #phones = new Kept<Record<number, BoundPhone | undefined>>('phones', {})
  readonly #deletions = new Kept<Record<number, boolean>>('deletions', {})

  constructor(
    readonly people: People,
    readonly settings: AccountSettings,
  ) {
    if (settings.deletionPending) this.#deletions.value = {}
  }

  /** Every number has its user. */
  userOfPhone(number: string): number {
    const bound = Object.entries(this.#phones.value).find(([, phone]) => phone?.number === number)
    if (bound) return Number(bound[0])
    const short = Number(number) - firstNumber
    const isFirst = short >= 1000 && short < 10_000 && !this.#phones.value[short]
    const uid = isFirst ? short : 10_000_000 + (Number(number) % 89_999_999)
    this.people.add(uid, nickOf(number))
    this.#bind(uid, number, 0)
    return uid
  }

  userOfPlatform(platform: string): number {
    const user = thirdPartyUsers[platform]
    if (!user) throw new Refusal('不支持这种登录方式')
    this.people.add(user.id, user.nick)
    return user.id
  }

  /** Someone logged in at an earlier start: the platform knows them again. */
  restore(uid: number): void {
    if (!uid) return
    const platformUser = Object.values(thirdPartyUsers).find(user => user.id === uid)
    const phone = this.#phones.value[uid]
    const number = phone?.number ?? String(firstNumber + uid)
    this.people.add(uid, platformUser?.nick ?? nickOf(number))
    const { account } = this.settings
    if (account.has('unbound')) this.#phones.value = { ...this.#phones.value, [uid]: undefined }
    else if (account.has('changed')) this.#bind(uid, number, Date.now() - 10 * day)
    else if (!phone && !platformUser) this.#bind(uid, number, 0)
  }

  /** '' when none is bound. */
  phoneOf(uid: number): string {
    return this.#phones.value[uid]?.number ?? ''
  }

  mayChangePhone(uid: number): boolean {
    return Date.now() - (this.#phones.value[uid]?.changedAt ?? 0) > changePause * day
  }

  bindPhone(uid: number, number: string): void {
    const before = this.phoneOf(uid)
    if (before === number) return
    if (Object.values(this.#phones.value).some(phone => phone?.number === number))
      throw new Refusal('该手机号已绑定其他账号')
    this.#bind(uid, number, before ? Date.now() : 0)
  }

  #bind(uid: number, number: string, changedAt: number): void {
    this.#phones.value = { ...this.#phones.value, [uid]: { number, changedAt } }
  }

  isDeletionPending(uid: number): boolean {
    return this.#deletions.value[uid] ?? this.settings.deletionPending
  }

  setDeletionPending(uid: number, pending: boolean): void {
    this.#deletions.value = { ...this.#deletions.value, [uid]: pending }
  }
}

const nickOf = (number: string) => `星友${number.slice(-4)}`
