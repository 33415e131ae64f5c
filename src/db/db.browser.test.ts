import { deleteDB, openDB } from 'idb'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { changeTogether, deleteRecord, getSetting, putRecord, putSetting, readAllRecords } from '.'

const DB_NAME = 'tuvo-ravelo'

beforeEach(() => deleteDB(DB_NAME))
afterEach(() => vi.restoreAllMocks())

/** Another tab with an older program, which never makes room for a newer one. */
function openOldDatabase() {
  return openDB(DB_NAME, 1, {
    upgrade: (db) => db.createObjectStore('pieces', { keyPath: 'id' }),
  })
}

test('a record is replaced, read in key order and deleted', async () => {
  await putRecord('sets', { id: 'b' })
  await putRecord('sets', { id: 'a' })
  expect(await putSetting('prefs', { language: 'tr' })).toBe(true)
  expect(await putSetting('prefs', { language: 'en' })).toBe(true)
  expect(await getSetting('prefs')).toEqual({ language: 'en' })
  expect(await readAllRecords('sets')).toEqual([{ id: 'a' }, { id: 'b' }])
  expect(await deleteRecord('sets', 'a')).toBe(true)
  expect(await deleteRecord('sets', 'never there')).toBe(true)
  expect(await readAllRecords('sets')).toEqual([{ id: 'b' }])
})

test('an older database gains the missing stores and keeps its records', async () => {
  const old = await openOldDatabase()
  await old.put('pieces', { id: 'kept' })
  old.close()
  expect(await putSetting('prefs', 1)).toBe(true)
  expect(await readAllRecords('pieces')).toEqual([{ id: 'kept' }])
})

test('an older version in another tab delays the database, not its callers', async () => {
  const warn = vi.spyOn(console, 'warn').mockReturnValue()
  const old = await openOldDatabase()
  expect(await getSetting('prefs')).toBeUndefined()
  expect(warn).not.toHaveBeenCalled()
  expect(await readAllRecords('pieces')).toEqual([])
  expect(warn).toHaveBeenCalledExactlyOnceWith('IndexedDB pieces okunamadı:', expect.any(Error))
  old.close()
  await expect.poll(() => putSetting('prefs', 1)).toBe(true)
})

test("a newer version in another tab can open the database; this one's writes then say that they failed", async () => {
  vi.spyOn(console, 'warn').mockReturnValue()
  await putSetting('prefs', 1)
  const newer = await openDB(DB_NAME, 3)
  expect(await putSetting('prefs', 2)).toBe(false)
  expect(await getSetting('prefs')).toBeUndefined()
  newer.close()
})

test('a value that cannot be stored is refused, and the database goes on', async () => {
  vi.spyOn(console, 'warn').mockReturnValue()
  expect(await putSetting('prefs', () => {})).toBe(false)
  expect(await putSetting('prefs', 1)).toBe(true)
})

test('a change tells why the device refused it, also where it was still reading', async () => {
  await putSetting('prefs', 1)
  const { add } = IDBObjectStore.prototype
  vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(add)
  const change = changeTogether(async (stores) => {
    stores.put('settings', { id: 'prefs' })
    await stores.getAll('settings')
  })
  await expect(change).rejects.toMatchObject({ name: 'ConstraintError' })
})

test('a request that is never answered holds the app up only for a moment', async () => {
  vi.useFakeTimers()
  const unanswered = Object.create(IDBOpenDBRequest.prototype, { addEventListener: { value() {} } })
  vi.spyOn(IDBFactory.prototype, 'open').mockReturnValueOnce(unanswered)
  vi.spyOn(console, 'warn').mockReturnValue()
  const refused = putSetting('prefs', 1)
  await vi.advanceTimersByTimeAsync(3000)
  expect(await refused).toBe(false)
  vi.useRealTimers()
  await expect.poll(() => putSetting('prefs', 1)).toBe(true)
})

test('a database that may not be opened counts as none', async () => {
  vi.spyOn(IDBFactory.prototype, 'open').mockImplementation(() => {
    throw new DOMException('', 'SecurityError')
  })
  expect(await changeTogether(async () => {})).toBe(false)
})
