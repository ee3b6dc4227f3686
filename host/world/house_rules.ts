import { Refusal } from '../refusal'
import { chosenFew } from './chance'
import type { User } from './user'

const minute = 60
const day = 24 * 60 * minute

/** Ways to keep order in a room: what they are called, and for how long they hold. */
const measures = {
  chat_forbid_5m: { name: '禁言5分钟', list: 'mutes', lasts: 5 * minute },
  chat_forbid_forever: { name: '永久禁言', list: 'mutes', lasts: Number.POSITIVE_INFINITY },
  kick_user_24h: { name: '踢出24小时', list: 'kicks', lasts: day },
  kick_user_forever: { name: '永久踢出', list: 'kicks', lasts: Number.POSITIVE_INFINITY },
} as const
type MeasureName = keyof typeof measures
export type MeasureList = 'mutes' | 'kicks'

export interface Measure {
  uid: number
  by: number
  name: string
  /** Seconds. */
  since: number
  until: number
}

interface House {
  managers: number[]
  mutes: Measure[]
  kicks: Measure[]
}

const mostManagers = 5
const now = () => Math.floor(Date.now() / 1000)

/** Who keeps order in whose room, and who is silenced there or shown the door. */
export class HouseRules {
  readonly #viewers: number[]
  readonly #houses = new Map<number, House>()
  readonly #isHelper: (uid: number) => boolean
  readonly #isNew: (uid: number) => boolean

  /** `isHelper` tells who manages every room, `isNew` who has only just begun. */
  constructor(viewers: User[], isHelper: (uid: number) => boolean, isNew: (uid: number) => boolean) {
    this.#viewers = viewers.map(({ id }) => id)
    this.#isHelper = isHelper
    this.#isNew = isNew
  }

  managers(owner: number): { uids: number[]; most: number } {
    return { uids: this.#houseOf(owner).managers, most: mostManagers }
  }

  /** Those for whom it holds now, the newest first. */
  list(owner: number, list: MeasureList): Measure[] {
    return this.#houseOf(owner)[list].filter(({ until }) => until > now())
  }

  holds(owner: number, list: MeasureList, uid: number): boolean {
    return this.list(owner, list).some(one => one.uid === uid)
  }

  isManager(owner: number, uid: number): boolean {
    return this.#houseOf(owner).managers.includes(uid) || this.#isHelper(uid)
  }

  mayManage(owner: number, uid: number): boolean {
    return uid === owner || this.isManager(owner, uid)
  }

  /** What someone may do to another there, by the platform's names. */
  actions(owner: number, by: number, uid: number): { action: string; name: string }[] {
    if (uid === by || uid === owner || !this.mayManage(owner, by)) return []
    const isManager = this.isManager(owner, uid)
    if (by !== owner && isManager) return []
    const names: MeasureName[] =
      by === owner ? (Object.keys(measures) as MeasureName[]) : ['chat_forbid_5m', 'kick_user_24h']
    const role = isManager
      ? { action: 'del_manager', name: '取消管理员' }
      : { action: 'set_manager', name: '设为管理员' }
    return [
      ...(by === owner ? [role] : []),
      ...names.map(action => ({ action, name: measures[action].name })),
    ]
  }

  /** Does one of those actions, and tells what the room sees of it. */
  act(action: string, owner: number, by: number, uid: number): string {
    if (!this.actions(owner, by, uid).some(one => one.action === action)) throw new Refusal('没有操作权限')
    const house = this.#houseOf(owner)
    if (action === 'set_manager') {
      if (house.managers.length >= mostManagers) throw new Refusal(`最多设置${mostManagers}名管理员`)
      house.managers.push(uid)
      return '成为直播间管理员'
    }
    if (action === 'del_manager') {
      house.managers = house.managers.filter(one => one !== uid)
      return ''
    }
    const { name, list, lasts } = measures[action as MeasureName]
    this.lift(owner, list, uid)
    house[list].unshift({ uid, by, name, since: now(), until: now() + lasts })
    return `被${name}`
  }

  lift(owner: number, list: MeasureList, uid: number): void {
    const house = this.#houseOf(owner)
    house[list] = house[list].filter(one => one.uid !== uid)
  }

  #houseOf(owner: number): House {
    const house = this.#houses.get(owner) ?? this.#firstHouseOf(owner)
    this.#houses.set(owner, house)
    return house
  }

  /** Most broadcasters have found some helpers already, who have had something to do. */
  #firstHouseOf(owner: number): House {
    if (this.#isNew(owner)) return { managers: [], mutes: [], kicks: [] }
    const [first = 0, second = 0, loud = 0, rude = 0] = chosenFew(4, this.#viewers, owner)
    const earlier = (uid: number, action: MeasureName): Measure => {
      const { name, lasts } = measures[action]
      const since = now() - 3 * 60 * minute
      return { uid, by: first, name, since, until: since + lasts }
    }
    return {
      managers: [first, second],
      mutes: [earlier(loud, 'chat_forbid_forever')],
      kicks: [earlier(rude, 'kick_user_24h')],
    }
  }
}
