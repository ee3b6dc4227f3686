import { expect, it } from 'vitest'
import { readRecord } from '../../models/record'
import { displayText, MessageContent, PrivateChatMessage, previewText } from './private_chat_message'

const gift = { gift_content: { gift_info: { gift_name: '玫瑰' } } }
const card = { card_content: { text: '来看直播' } }

it.each([
  [{ type: 1, content: { text_content: { content: '你好' } } }, '你好'],
  [{ type: 1 }, ''],
  [{ type: 7, content: card }, '[卡片]来看直播'],
  [{ type: 6, content: gift, is_sender: 1 }, '[送给Ta 1个玫瑰]'],
  [{ type: 6, content: gift, is_sender: true }, '[收到Ta送来的 1个玫瑰]'],
  [{ type: 55, content: card }, ''],
  // It speaks as the client itself, or cannot be read: still a letter.
  [{ type: 103, content: { tips: '请点击验证账号' } }, ''],
  [{ type: 6, content: { gift_content: { gift_num: 1.5 } } }, ''],
])('previews %j', (json, preview) => {
  const message = readRecord(PrivateChatMessage, json)
  expect(message && previewText(message)).toBe(preview)
})

it.each([
  [card, '来看直播'],
  [{ card_content: { text: '来看直播', img_url: 'picture' } }, '[卡片]来看直播'],
  [{ card_content: { text: '' }, text_content: { content: '你好' } }, '你好'],
])('displays %j', (content, shown) => {
  const read = readRecord(MessageContent, content)
  expect(read && displayText(read)).toBe(shown)
})
