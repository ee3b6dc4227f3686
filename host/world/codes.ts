import { Refusal } from '../refusal'

/** Every code is this one. It reaches the person as a short message on the phone. */
export const smsCode = '123456'

/** What the address can make of the codes. */
export const codeTroubles = ['late', 'expired', 'rare'] as const
export type CodeTrouble = (typeof codeTroubles)[number]

/** Who lost the answer to a code may hand it in again so soon, in milliseconds. */
const grace = 10_000
const pause = 60_000

interface Code {
  number: string
  sentAt: number
  usedAt: number
}

/** The codes that were sent. */
export class Codes {
  #codes = new Map<string, Code>()

  constructor(readonly troubles: ReadonlySet<CodeTrouble>) {}

  /** The id under which the code must be checked. */
  send(phone: string): string {
    const number = phone.replace(/^86(?=\d{11}$)/, '')
    if (!/^\d{11}$/.test(number)) throw new Refusal('请输入正确的手机号')
    const last = [...this.#codes.values()].findLast(code => code.number === number)
    if (this.troubles.has('rare') && last && Date.now() - last.sentAt < pause)
      throw new Refusal('获取验证码太频繁，请稍后再试')
    const id = `sms-${this.#codes.size + 1}`
    this.#codes.set(id, { number, sentAt: Date.now(), usedAt: 0 })
    return id
  }

  /** The number that has been proven. */
  check(id: string, typed: string, phone?: string): string {
    const code = this.#codes.get(id)
    if (!code || (phone && !phone.endsWith(code.number))) throw new Refusal('请先获取验证码')
    if (typed !== smsCode) throw new Refusal('验证码错误，请重新输入')
    if (this.troubles.has('expired')) throw new Refusal('验证码已过期，请重新获取')
    if (code.usedAt && Date.now() - code.usedAt > grace) throw new Refusal('验证码已失效，请重新获取')
    code.usedAt ||= Date.now()
    return code.number
  }
}
