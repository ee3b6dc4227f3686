import type { User } from './user'

/** Message ids are longer than a plain number holds, as the platform's are. */
const firstId = 9_100_000_000_000_000_000n

const seconds = () => Math.floor(Date.now() / 1000)

interface Conversation {
  version: bigint
  answer: Record<string, unknown> & { unread_count: number }
}

/** The private conversations of the one who is logged in. */
export class Messages {
  #conversations = new Map<number, Conversation>()
  #version = firstId

  receive(from: User, to: number, text: string): void {
    const version = ++this.#version
    const now = seconds()
    const unread = this.#conversations.get(from.id)?.answer.unread_count ?? 0
    const message = {
      type: 1,
      send_id: from.id,
      receive_id: to,
      is_sender: 0,
      msgid: version,
      version_id: version,
      sort_key: version,
      delete_flag: 0,
      create_time: now,
      update_time: now,
      content: { text_content: { content: text } },
    }
    const answer = {
      contact_type: 0,
      peer_id: from.id,
      contact_user: from,
      unread_count: unread + 1,
      del_status: 0,
      update_time: now,
      last_msg: message,
    }
    this.#conversations.set(from.id, { version, answer })
  }

  /** What has changed since that version. */
  since(version: bigint): { next_version_id: bigint; chats: unknown[] } {
    const changed = [...this.#conversations.values()].filter(one => one.version > version)
    return { next_version_id: this.#version, chats: changed.map(one => one.answer) }
  }
}
