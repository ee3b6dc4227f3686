import { UserManager } from '../../app/session/user_manager'
import { int, list, type RecordOf, readRecord, record, text } from '../../models/record'
import { shared } from '../../platform/shared'
import { settingsStore } from '../../platform/storage/settings_store'

const KEY = 'search_history'
/** Whose history it is. Older versions did not say. */
const OWNER_KEY = 'search_history_uid'

const SearchHistoryEntry = record({ uid: int, nick: text })
export type SearchHistoryEntry = RecordOf<typeof SearchHistoryEntry>

const StoredHistory = record({ datas: list(SearchHistoryEntry).or([]) })

/** The users whom the viewer opened from the search page, kept between starts, until somebody else searches. */
export class SearchHistory {
  /** The newest first. A store that cannot be read counts as empty. */
  static async load(): Promise<SearchHistoryEntry[]> {
    const owner = await settingsStore.getInt(OWNER_KEY)
    if (owner !== null && owner !== viewer()) return []
    const stored = await settingsStore.getText(KEY)
    const history = stored ? readRecord(StoredHistory.orText(), stored) : null
    return history?.datas.filter(entry => entry !== null) ?? []
  }

  /** Puts a user first. */
  static async add(entry: SearchHistoryEntry): Promise<void> {
    const others = (await SearchHistory.load()).filter(({ uid }) => uid !== entry.uid)
    await save([entry, ...others])
  }

  static async clear(): Promise<void> {
    await save([])
  }
}

const viewer = () => shared(UserManager).currentUser?.id ?? 0

async function save(datas: SearchHistoryEntry[]): Promise<void> {
  await settingsStore.set(OWNER_KEY, viewer())
  await settingsStore.set(KEY, StoredHistory.print({ datas }))
}
