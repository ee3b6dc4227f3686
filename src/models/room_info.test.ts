import { expect, it } from 'vitest'
import { readRecord } from './record'
import { RoomInfo, roomInfoForRoomId } from './room_info'

const live = { id: '123', stream_addr: 'rtmp', creator: { id: 5 } }

it('reads a room, and an answer that holds one', () => {
  const room = readRecord(RoomInfo, live)
  expect(room).toMatchObject({
    room_id: '123',
    stream_addr: 'rtmp',
    userInfo: { id: 5 },
    slot: 0,
    city: '火星',
    name: '',
    dm_error: 0,
    needsLoad: false,
    stayWhenOffline: true,
  })
  expect(readRecord(RoomInfo, { dm_error: 0, live })).toEqual(room)
  expect(readRecord(RoomInfo, { dm_error: 9, error_msg: '没有', live })).toMatchObject({
    room_id: '123',
    dm_error: 9,
    errorMessage: '没有',
  })
  expect(readRecord(RoomInfo, { ...live, name: '今晚\n\n八点', label: 7 })).toMatchObject({
    name: '今晚 八点',
  })
  expect(readRecord(RoomInfo, { live: [] })).toMatchObject({ room_id: null })
})

it('makes a room that is still to be loaded', () => {
  expect(roomInfoForRoomId('123')).toMatchObject({ room_id: '123', needsLoad: true, stream_addr: '' })
})
