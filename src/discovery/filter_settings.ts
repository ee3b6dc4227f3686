import { observable } from 'mobx'
import type { WantedPeople } from '../net/hall/hall_net_manager'

export const sexes = ['不限', '男性', '女性'] as const
type Sex = (typeof sexes)[number]

/** Both ends of the scale of ages mean no limit. */
export const MAX_AGE = 50

/** Whom the user wants to see. The filter sheet changes it, and the discovery tab keeps it. */
export class FilterSettings {
  @observable accessor sex: Sex = '不限'
  @observable accessor minAge = 0
  @observable accessor maxAge = MAX_AGE

  /** As the service is asked. */
  get wanted(): WantedPeople {
    const { sex, minAge, maxAge } = this
    return {
      need_gender: { 女性: 0, 男性: 1, 不限: 2 }[sex],
      age_range: `${minAge},${maxAge === MAX_AGE ? 0 : maxAge}`,
    }
  }
}

/** "18岁", or "不限" at the end of the scale that sets no limit. */
export function ageText(age: number, noLimit: number): string {
  return age === noLimit ? '不限' : `${age}岁`
}
