import { expect, it } from 'vitest'
import { readRecord } from '../../models/record'
import { AnchorApplyInfo } from './anchor_apply_info'

it.each([
  ['without a user', { mobile: '138' }, { mobile: null, step: null }],
  [
    'with a video as text',
    { uid: '7', step: '2', video_content: '{"width":9}' },
    { step: 2, video_content: { width: 9 } },
  ],
  ['without a step', { uid: '7', step: '' }, { uid: '7', step: null }],
  ['without a video', { uid: '7', video_content: '' }, { uid: '7', video_content: null }],
])('reads an application %s', (_, json, expected) => {
  expect(readRecord(AnchorApplyInfo, json)).toMatchObject(expected)
})
