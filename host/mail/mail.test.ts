// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { type Answer, logIn, me } from '../testing/log_in'

const idsOf = (msgs: Answer[]) => msgs.map(({ msgid }) => msgid)
const textsOf = (msgs: Answer[]) => msgs.map(({ content }) => content.text_content?.content)
const text = (content: string) => ({ text_content: { content } })

beforeEach(() => {
  localStorage.clear()
  vi.useFakeTimers()
})
afterEach(() => vi.useRealTimers())

test('a long conversation is read back page by page, and forward from any version, without a gap', async () => {
  const { host, post } = logIn('?letters=70')
  const fetch = (version_id: bigint | number, type: string) =>
    post('USER_MESSAGE_FETCH', { peer_id: 2001, version_id, type, contact_type: 0 })
  const pages = []
  // Version 0 asks for the newest page, and each answer names the version to go on below. Pages
  // arrive newest first and are put in front, so that flattened they run from old to new. With 20
  // to a page, 74 letters take four rounds, the last with 14.
  for (let version = 0n, more = 1; more === 1; ) {
    const page = await fetch(version, 'backword')
    pages.unshift(page.msgs)
    version = page.next_version_id
    more = page.has_more
  }
  const ids = idsOf(pages.flat())
  expect(ids).toHaveLength(74)
  // No id twice, and all in rising order. The ids are bigints, whose difference `sort` cannot use,
  // hence the comparison.
  expect(ids).toEqual([...new Set(ids)].sort((a, b) => (a < b ? -1 : 1)))
  // Beyond what a number holds exactly, so an id that passed through a number on its way would be
  // damaged.
  expect(ids[0]).toBeGreaterThan(BigInt(Number.MAX_SAFE_INTEGER))
  const newest = ids.at(-1)
  // With nothing newer, the version comes back unchanged and can be used for the next question.
  expect(await fetch(newest, 'forword')).toMatchObject({ next_version_id: newest, msgs: [] })
  host.message('在吗', 2001)
  const fresh = await fetch(newest, 'forword')
  expect(textsOf(fresh.msgs)).toEqual(['在吗'])
  // Deleting gives the letter a new version under its old id. That is how a client that asks only
  // for news learns of it.
  await post('USER_MESSAGE_DEL', { msg_id: ids[5], send_id: me, receive_id: 2001 })
  const { msgs } = await fetch(fresh.next_version_id, 'forword')
  expect(msgs).toMatchObject([{ msgid: ids[5], delete_flag: 1 }])
})

test('somebody answers after a moment, is counted as unread until read, and all of it outlasts a start', async () => {
  const { host, post, pushes } = logIn()
  const chats = async (version_id: bigint | number, history = 0) =>
    post('USER_MESSAGE_LIST', { version_id, history })
  const first = await chats(0, 1)
  // The default sort compares as text, which does no harm because both sides go through it.
  expect(first.chats.map((chat: Answer) => chat.contact_type).sort()).toEqual(
    [...Array(10).fill(0), 1, 1, 1, 100, 100].sort(),
  )
  const sent = await post('USER_MESSAGE_SEND', { type: 1, seq_id: 5, peer_id: 4033, content: text('你好呀') })
  expect(sent.msg).toMatchObject({
    is_sender: 1,
    send_id: me,
    receive_id: 4033,
    seq_id: 5,
    content: text('你好呀'),
  })
  // An answer takes 2 to 4.5 seconds, so by now it must have come.
  await vi.advanceTimersByTimeAsync(5000)
  expect(pushes).toHaveBeenCalledWith(
    'kadu.message.bridge',
    'receivedMessage',
    expect.objectContaining({ sendid: '4033' }),
  )
  const newest = first.chats.at(-1).version_id
  const { chats: changed, next_version_id: version } = await chats(newest)
  // Only the conversation that changed since `newest` is listed. Sending sets its unread count to
  // 0 and the answer adds 1.
  expect(changed).toMatchObject([
    { peer_id: 4033, contact_type: 0, unread_count: 1, last_msg: { is_sender: 0 } },
  ])
  // Fetching the letters counts as reading them, which the later log-in sees as `unread_count` 0.
  await post('USER_MESSAGE_FETCH', { peer_id: 4033, version_id: 0, type: 'backword', contact_type: 0 })
  await post('USER_MESSAGE_SESSION_DEL', { peer_id: 2006, contact_type: 0 })
  // The mailbox is built anew from what was kept and numbers everything as before, so a version
  // from the first log-in still works.
  const later = logIn()
  expect((await later.post('USER_MESSAGE_LIST', { version_id: version, history: 0 })).chats).toMatchObject([
    { peer_id: 4033, unread_count: 0 },
    { peer_id: 2006, del_status: 1 },
  ])
  host.session.clear()
  // Another user has a mailbox of their own, without anything from the first one's conversations.
  const other = logIn('', 10_345_678)
  expect((await other.post('USER_MESSAGE_LIST', { version_id: 0, history: 1 })).chats).toMatchObject([
    { peer_id: 100 },
  ])
})
