import { expect, it } from 'vitest'
import { readRecord } from '../../models/record'
import { SearchResponse } from './search_response'

it('reads users, also as JSON text, and passes over what other items carry', () => {
  const data = ['{"type":"user","info":{"id":7}}', { type: 'live', live_id: '9', info: 'a room' }, null]
  expect(readRecord(SearchResponse, { dm_error: 0, data })?.data).toMatchObject([
    { type: 'user', info: { id: 7 } },
    { type: 'live', live_id: '9', info: null },
    null,
  ])
  expect(readRecord(SearchResponse, {})).toMatchObject({ dm_error: null, has_more: null, data: [] })
})
