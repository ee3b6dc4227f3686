import { expect, it } from 'vitest'
import { newRecord } from './record'
import { UserCardData } from './user_card_data'
import { UserInfoModel } from './user_info_model'

it('has a text for everything that is missing', () => {
  const unknown = {
    consumeText: '0',
    locationText: '未知',
    constellationText: '未知',
    heightText: '未知',
    tags: [],
  }
  expect(new UserCardData()).toMatchObject(unknown)
  const user = newRecord(UserInfoModel, { id: 7, location: '' })
  expect(new UserCardData(user)).toMatchObject(unknown)
})
