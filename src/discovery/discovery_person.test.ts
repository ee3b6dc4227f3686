import { expect, it } from 'vitest'
import { fakeUser } from '../testing/fake_user'
import { detailsLine, genderLine } from './discovery_person'

it.each([
  [{ gender: 0, birth: '', location: ',' }, '女', ''],
  [{ gender: 1, birth: 'unknown', location: '上海,浦东' }, '男   上海,浦东', ''],
  [{ gender: 2, profession: 'IT/互联网', height: 170, education: '本科' }, '女', 'IT互联网 / 170cm / 本科'],
  [{ gender: 1, birth: '1900-08-24' }, /^男 \/ 1\d\d$/, '处女座'],
])('tells of %o', (user, gender, details) => {
  expect(genderLine(fakeUser(user))).toMatch(gender)
  expect(detailsLine(fakeUser(user))).toBe(details)
})
