import { reaction } from 'mobx'
import { UserManager } from '../../app/session/user_manager'
import { draftsKey } from '../../app/session/user_session'
import { int, list, present, readRecord, record, text } from '../../models/record'
import { shared, UsersOwn } from '../../platform/shared'
import { settingsStore } from '../../platform/storage/settings_store'

/** Nothing is stored while the fingers fly. */
const SAVE_PAUSE = 500

const StoredDraft = record({ peer: int.or(0), text: text.or('') })
const StoredDrafts = record({ drafts: list(StoredDraft) }).orText()

interface Writing {
  readonly peerId: number
  draft: string
}

/** What is half written in the chats. The system may end the app while somebody looks something up elsewhere. */
export class Drafts extends UsersOwn {
  readonly #key = draftsKey(shared(UserManager).currentUser?.id ?? 0)
  readonly #texts = this.#load()

  async #load(): Promise<Map<number, string>> {
    const stored = readRecord(StoredDrafts, (await settingsStore.getText(this.#key)) || null)
    return new Map(present(stored?.drafts).map(({ peer, text }) => [peer, text]))
  }

  /** Gives a chat back what was left in it, and stores what comes. */
  async follow(chat: Writing): Promise<void> {
    const left = (await this.#texts).get(chat.peerId)
    if (!this.alive) return
    chat.draft ||= left ?? ''
    const save = () => void this.#save(chat.peerId, chat.draft)
    this.own(reaction(() => chat.draft, save, { delay: SAVE_PAUSE }))
    // What has been sent must not come back, however soon the app ends.
    const saveEmpty = (isEmpty: boolean) => isEmpty && save()
    this.own(reaction(() => !chat.draft, saveEmpty))
  }

  async forget(peerId: number): Promise<void> {
    if ((await this.#texts).has(peerId)) await this.#save(peerId, '')
  }

  async #save(peerId: number, draft: string): Promise<void> {
    const texts = await this.#texts
    if (draft) texts.set(peerId, draft)
    else texts.delete(peerId)
    const drafts = Array.from(texts, ([peer, text]) => ({ peer, text }))
    if (this.alive) await settingsStore.set(this.#key, JSON.stringify({ drafts }))
  }
}
