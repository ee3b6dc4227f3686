import { expect, it } from 'vitest'
import { readRecord } from '../../models/record'
import { PrivateChatMessage } from '../../net/message/private_chat_message'
import { mergeMessages, withTimes } from './chat_lines'

const message = (msgid: number, create_time: number, more: object = {}) =>
  readRecord(PrivateChatMessage, {
    type: 1,
    msgid,
    sort_key: msgid,
    create_time,
    ...more,
  }) as PrivateChatMessage

it('shows the time first and after more than five minutes, hints before their messages, and nothing deleted', () => {
  const older = [message(3, 600), message(4, 901, { content: { tips: '谨防诈骗' } })]
  const newer = [message(5, 1000), message(6, 1001, { delete_flag: 1 })]
  const lines = mergeMessages(mergeMessages([], newer), [message(1, 0), message(2, 300), ...older])
  const { length } = lines
  expect(withTimes(lines).map(line => `${line.message.type}@${line.message.createTime}`)).toEqual([
    ...['102@0', '1@0', '1@300', '1@600'],
    ...['102@901', '103@901', '1@901', '1@1000'],
  ])
  expect(mergeMessages(lines, [message(5, 1000, { delete_flag: 1 })])).toHaveLength(length - 1)
})
