import { Kept } from '../kept'
import { Refusal } from '../refusal'

interface Identity {
  uid: number
  name: string
  number: string
}

/** Belongs to the broadcaster 2001. */
const taken: Identity = { uid: 2001, name: '陆小鹿', number: '110105199003072316' }
/** Belongs to nobody's account, but to this person. */
const known = { name: '林晓', number: '310101198506152038' }
/** What the owner of the phone has verified where the address says so. */
const own: Identity = { uid: 1001, name: '周星星', number: '440305199502146017' }

/** Who has shown who they are. */
export class Identities {
  readonly #kept = new Kept('identities', [taken])

  constructor(ownerIsVerified: boolean) {
    if (ownerIsVerified && !this.of(own.uid)) this.#kept.value = [...this.#kept.value, own]
  }

  of(uid: number): Identity | undefined {
    return this.#kept.value.find(identity => identity.uid === uid)
  }

  ownerOf(number: string): Identity | undefined {
    return this.#kept.value.find(identity => identity.number === number)
  }

  /** Any Chinese name fits any number, unless the number is somebody's. */
  verify(uid: number, name: string, number: string): void {
    const person = this.ownerOf(number) ?? (number === known.number ? known : { name, number })
    if (person.name !== name || !/^[\p{Script=Han}·]{2,}$/u.test(name))
      throw new Refusal('姓名与身份证号不匹配')
    const others = this.#kept.value.filter(identity => identity.uid !== uid)
    this.#kept.value = [...others, { uid, name, number }]
  }
}
