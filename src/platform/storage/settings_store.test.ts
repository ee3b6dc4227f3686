import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { resetApp } from '../../testing/reset_app'
import { SettingsStore } from './settings_store'

type Row = { key: string; value: unknown; at: number }

/** The browser's database, as far as the store uses it. */
function databaseOf(rows: Map<string, Row>) {
  const store = {
    getAll: () => ({ result: [...rows.values()] }),
    put: (row: Row) => ({ result: rows.set(row.key, row) }),
  }
  const transaction = () => {
    const running = { objectStore: () => store, oncomplete: () => {} }
    setTimeout(() => running.oncomplete())
    return running
  }
  const open = () => {
    const opening = { result: { transaction, close: () => {} }, onsuccess: () => {} }
    setTimeout(() => opening.onsuccess())
    return opening
  }
  return { open }
}

/** The store as a start of the app finds it. */
function start(indexedDB: object): SettingsStore {
  vi.stubGlobal('indexedDB', indexedDB)
  return new SettingsStore()
}

const fullStorage = () =>
  vi.spyOn(localStorage, 'setItem').mockImplementation(() => {
    throw new Error('QuotaExceededError')
  })

beforeEach(resetApp)
afterEach(() => {
  vi.restoreAllMocks()
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

it('lasts though the browser forgets what it had not brought to the disk', async () => {
  /** As an earlier version left it there. */
  const onDisk = { current_uid: '1001', youngsters_mode_password: '"1357"' }
  const rows = new Map<string, Row>()
  const startFromDisk = () => {
    localStorage.clear()
    for (const [key, text] of Object.entries(onDisk)) localStorage.setItem(key, text)
    return start(databaseOf(rows))
  }
  const read = async (store: SettingsStore) => [
    await store.getInt('current_uid'),
    await store.getText('youngsters_mode_password'),
  ]
  const first = startFromDisk()
  expect(await read(first)).toEqual([1001, '1357'])
  await Promise.all([
    first.set('current_uid', 1002),
    first.set('current_uid', 1003),
    first.remove('youngsters_mode_password'),
  ])
  expect(await read(first)).toEqual([1003, null])
  expect(await read(startFromDisk())).toEqual([1003, null])
})

it('waits for no database that does not open, and keeps what was written meanwhile', async () => {
  const rows = new Map([['current_uid', { key: 'current_uid', value: 1001, at: Date.now() }]])
  vi.useFakeTimers()
  const store = start({ open: () => ({}) })
  const kept = store.set('current_uid', 1002)
  await vi.advanceTimersByTimeAsync(4000)
  expect([await kept, await store.getInt('current_uid')]).toEqual([true, 1002])
  vi.useRealTimers()
  expect(await start(databaseOf(rows)).getInt('current_uid')).toBe(1002)
})

it('says when there is room nowhere, and needs only one place', async () => {
  fullStorage()
  const store = start(databaseOf(new Map()))
  expect([await store.set('current_uid', 1001), await store.getInt('current_uid')]).toEqual([true, 1001])
  const closed = start({
    open: () => {
      throw new Error('SecurityError')
    },
  })
  expect([await closed.set('current_uid', 1001), await closed.getInt('current_uid')]).toEqual([false, null])
})
