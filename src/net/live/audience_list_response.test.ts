import { expect, it } from 'vitest'
import { readRecord } from '../../models/record'
import { AudienceListResponse } from './audience_list_response'

it('counts the places from 1, over a missing person', () => {
  const list = [{ gold_num: 9, users: { id: 5 } }, null, {}]
  expect(readRecord(AudienceListResponse, { list })?.list).toMatchObject([
    { rank: 1, gold_num: 9, users: { id: 5 } },
    null,
    { rank: 3, users: null },
  ])
})
