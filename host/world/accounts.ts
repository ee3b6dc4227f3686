import { Refusal } from '../refusal'
import type { People } from './people'

/** Every code is this one. It reaches the person as a short message on the phone. */
export const smsCode = '123456'

/** These numbers belong to the ids 1000 to 9999, so 13800001001 is user 1001. */
const firstNumber = 13_800_000_000

const thirdPartyUsers: Record<string, { id: number; nick: string }> = {
  weixin: { id: 1101, nick: '微信用户' },
  qq: { id: 1102, nick: 'QQ用户' },
  apple: { id: 1103, nick: 'Apple用户' },
}

/** Who may log in, their phones and codes, and accounts about to be deleted. */
export class Accounts {
  readonly #people: People
  #phones = new Map<number, string>()
  #codes = new Map<string, string>()
  #deletions = new Map<number, boolean>()
  #nextCode = 1

  constructor(
    people: People,
    readonly allDeletionsPending: boolean,
  ) {
    this.#people = people
  }

  /** The id under which the code must be checked. */
  sendCode(phone: string): string {
    const number = phone.replace(/^86(?=\d{11}$)/, '')
    if (!/^\d{11}$/.test(number)) throw new Refusal('请输入正确的手机号')
    const id = `sms-${this.#nextCode++}`
    this.#codes.set(id, number)
    return id
  }

  /** The number that has been proven. A code stays good: who lost the answer can try again. */
  checkCode(id: string, code: string, phone?: string): string {
    const number = this.#codes.get(id)
    if (!number || (phone && !phone.endsWith(number))) throw new Refusal('请先获取验证码')
    if (code !== smsCode) throw new Refusal('验证码错误，请重新输入')
    return number
  }

  /** Every number has its user. */
  userOfPhone(number: string): number {
    for (const [uid, phone] of this.#phones) if (phone === number) return uid
    const short = Number(number) - firstNumber
    const uid = short >= 1000 && short < 10_000 ? short : 10_000_000 + (Number(number) % 89_999_999)
    this.#people.add(uid, `星友${number.slice(-4)}`)
    this.#phones.set(uid, number)
    return uid
  }

  userOfPlatform(platform: string): number {
    const user = thirdPartyUsers[platform]
    if (!user) throw new Refusal('不支持这种登录方式')
    this.#people.add(user.id, user.nick)
    return user.id
  }

  /** Someone logged in at an earlier start: the platform knows them again. Gives their number, or ''. */
  restore(uid: number, phone: string): string {
    if (!uid) return ''
    const platformUser = Object.values(thirdPartyUsers).find(user => user.id === uid)
    this.#people.add(uid, platformUser?.nick ?? `星友${phone.slice(-4)}`)
    if (phone && !platformUser) this.#phones.set(uid, phone)
    return this.phoneOf(uid)
  }

  /** '' when none is bound. */
  phoneOf(uid: number): string {
    return this.#phones.get(uid) ?? ''
  }

  bindPhone(uid: number, number: string): void {
    for (const [other, phone] of this.#phones) {
      if (phone === number && other !== uid) throw new Refusal('该手机号已绑定其他账号')
    }
    this.#phones.set(uid, number)
  }

  isDeletionPending(uid: number): boolean {
    return this.#deletions.get(uid) ?? this.allDeletionsPending
  }

  setDeletionPending(uid: number, pending: boolean): void {
    this.#deletions.set(uid, pending)
  }
}
