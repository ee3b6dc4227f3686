/*
 * Serves private messages from the caller's mailbox: conversations, their letters, sending and
 * deleting. Stored letters only know whether they are the caller's own; the two converters here
 * turn that into sender and receiver, and flags into 0 and 1. Both lists are paged by a version,
 * from which the client reads on or back. Sending checks everything first, then stores the letter
 * and lets the mail expect an answer.
 */
import { checkWords } from '../decency'
import { type Letter, typeOf, words } from '../mail/letter'
import type { Conversation } from '../mail/mailbox'
import { Refusal } from '../refusal'
import { isOfficial } from '../world/officials'
import { post, type ServiceRequest, type Services } from './service'

/**
 * Being official is checked first, so 100 wins over a greeting.
 */
const contactType = ({ peer, greeting }: Conversation) => (isOfficial(peer) ? 100 : greeting ? 1 : 0)

const boxOf = ({ host, me }: ServiceRequest) => host.mail.boxOf(me.id)
/**
 * Versions are bigints. A missing version counts as 0n, but text that is no whole number makes
 * BigInt throw.
 */
const versionIn = ({ params }: ServiceRequest) => BigInt(params.text('version_id') || 0)

/**
 * The same id serves as msgid and sort key, so messages sort by it. A deleted letter is still
 * told, with its flag set.
 */
function message(me: number, peer: number, letter: Letter) {
  const { id, version, mine, content, time, seq, deleted } = letter
  return {
    type: typeOf(content),
    msgid: id,
    version_id: version,
    sort_key: id,
    seq_id: seq,
    send_id: mine ? me : peer,
    receive_id: mine ? peer : me,
    is_sender: mine ? 1 : 0,
    create_time: time,
    update_time: time,
    delete_flag: deleted ? 1 : 0,
    content,
  }
}

function conversation({ world, me }: ServiceRequest, one: Conversation) {
  // Deleted letters are passed over for the preview. If none is left, the conversation still
  // appears, with time and id 0 and null as its last message.
  const last = one.letters.findLast(({ deleted }) => !deleted)
  return {
    contact_type: contactType(one),
    peer_id: one.peer,
    contact_user: world.people.get(one.peer),
    unread_count: one.unread,
    del_status: one.closed ? 1 : 0,
    version_id: one.version,
    update_time: last?.time ?? 0,
    last_msg_id: last?.id ?? 0,
    last_msg: last ? message(me.id, one.peer, last) : null,
  }
}

export const messageServices: Services = {
  USER_MESSAGE_LIST: post(request => {
    // Only a 1 asks for older conversations; otherwise the list goes forward from the version.
    const back = request.params.int('history') === 1
    const { items, next, more } = boxOf(request).conversations(versionIn(request), back)
    return {
      next_version_id: next,
      has_more: more ? 1 : 0,
      chats: items.map(one => conversation(request, one)),
    }
  }),

  // Whoever fetches the newest has read them. "backword" and "forword" are the platform's spelling.
  USER_MESSAGE_FETCH: post(request => {
    const { me, params } = request
    const peer = params.int('peer_id')
    const version = versionIn(request)
    const back = params.text('type') === 'backword'
    const box = boxOf(request)
    const { items, next, more } = box.letters(peer, version, back)
    // Reading older pages, back from a version other than 0, leaves the unread count alone.
    // Marking comes after the letters have been fetched.
    if (!back || version === 0n) box.read(peer)
    return {
      next_version_id: next,
      has_more: more ? 1 : 0,
      next_msg_id: items[0]?.id ?? 0,
      msgs: items.map(letter => message(me.id, peer, letter)),
    }
  }),

  USER_MESSAGE_SEND: post(request => {
    const { host, world, me, params } = request
    const peer = world.people.get(params.int('peer_id'))
    const text = params.inside('content').inside('text_content').text('content')
    // All refusals stand before the send, so a refused message leaves no letter behind. Only type
    // 1 with a text gets through.
    if (!text || params.int('type') !== 1) throw new Refusal('消息不能为空')
    if (peer.id === me.id) throw new Refusal('不能给自己发消息')
    if (isOfficial(peer.id)) throw new Refusal('官方账号不接收消息')
    if (peer.updated === 2) throw new Refusal('对方已注销账号')
    // The order of the arguments matters: the first has blocked the second. The two directions get
    // different refusals.
    if (world.blocks.has(me.id, peer.id)) throw new Refusal('你已拉黑对方，解除后才能发送消息')
    if (world.blocks.has(peer.id, me.id)) throw new Refusal('对方拒收了你的消息')
    checkWords(text)
    // Must be asked before sending: the warning is for a peer with whom there is no conversation
    // yet.
    const tips = boxOf(request).conversation(peer.id) ? '' : '请文明聊天，不要透露密码和验证码，谨防诈骗'
    // The tips are stored with the letter's content as well as returned beside it.
    const letter = host.mail.send(me.id, peer.id, { ...words(text), tips }, params.int('seq_id'))
    host.mail.expectAnswer(me.id, peer.id, text)
    return { tips, msg: message(me.id, peer.id, letter) }
  }),

  USER_MESSAGE_DEL: post(request => {
    // A missing id becomes 0n, while other text that is no number throws.
    boxOf(request).delete(BigInt(request.params.text('msg_id') || 0))
    return {}
  }),

  USER_MESSAGE_SESSION_DEL: post(request => {
    boxOf(request).close(request.params.int('peer_id'))
    return {}
  }),
}
