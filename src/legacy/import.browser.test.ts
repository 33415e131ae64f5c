import { createPiece } from '@tuvo/kiremo'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { getSetting, listSetRecords, openAppDb, putSetting } from '../db'
import { listLibraryPieces } from '../library'
import { loadDraft, saveDraft } from '../store/editorDraft'
import { importLegacyStorage } from '.'
import { legacyKeys } from './keys'

const tune = { cycle: '8', notes: [{ d: 0, s: 0, l: 1 }] }
const question = { level: 'satir', scale: 'do', cycle: '8', notes: [{ d: 4, s: 0, l: 2 }] }

function keepOldData(data: Partial<Record<keyof typeof legacyKeys, unknown>>) {
  for (const [name, value] of Object.entries(data))
    localStorage.setItem(legacyKeys[name as keyof typeof legacyKeys], JSON.stringify(value))
}

beforeEach(async () => {
  localStorage.clear()
  const db = (await openAppDb())!
  await Promise.all([...db.objectStoreNames].map((name) => db.clear(name)))
})
afterEach(() => vi.restoreAllMocks())

test('old pieces, draft and dictation come over once, however many windows start', async () => {
  keepOldData({
    pieces: [
      { name: 'Ezgi', code: 'OGR-1', updated: 5, state: tune },
      { name: 'Bozuk', state: [] },
      { name: ' ', updated: 4, state: tune },
    ],
    draft: { ...tune, title: 'Taslak' },
    dictation: [question],
  })
  const counts = await Promise.all([importLegacyStorage(), importLegacyStorage()])
  expect(counts.sort()).toEqual([0, 2])
  expect(await importLegacyStorage()).toBe(0)
  expect(await listLibraryPieces()).toMatchObject([
    { title: 'Ezgi', authorCode: 'OGR-1', updatedAt: 5, noteCount: 1 },
    { title: 'Parça 3' },
  ])
  expect(await loadDraft()).toMatchObject({ piece: { title: 'Taslak' }, savedSig: '' })
  expect(await listSetRecords()).toMatchObject([{ set: { title: 'Dikte seti' } }])
  expect(Object.values(legacyKeys).filter((key) => localStorage.getItem(key))).toHaveLength(3)
})

test('a draft that is there already stays, and a fresh device is asked only once', async () => {
  await saveDraft(createPiece({ title: 'Yeni' }), undefined, '')
  keepOldData({ draft: { ...tune, title: 'Taslak' } })
  await importLegacyStorage()
  expect(await loadDraft()).toMatchObject({ piece: { title: 'Yeni' } })

  await putSetting('legacyImported', false)
  localStorage.clear()
  expect(await importLegacyStorage()).toBe(0)
  expect(await getSetting('legacyImported')).toBe(true)
})

test('a piece that no file can hold is left out; a full device is tried again', async () => {
  const warn = vi.spyOn(console, 'warn').mockReturnValue()
  const endless = { ...tune, notes: Array(5000).fill(tune.notes[0]) }
  keepOldData({
    pieces: [
      { name: 'Sonsuz', state: endless },
      { name: 'Ezgi', state: tune },
    ],
  })

  const { put } = IDBObjectStore.prototype
  const full = vi.spyOn(IDBObjectStore.prototype, 'put')
  full.mockImplementation(function (this: IDBObjectStore, record) {
    const request = put.call(this, record)
    if (this.name === 'settings') this.transaction.abort()
    return request
  })
  await expect(importLegacyStorage()).rejects.toThrow()
  full.mockRestore()
  expect(await listLibraryPieces()).toEqual([])

  expect(await importLegacyStorage()).toBe(1)
  expect(await listLibraryPieces()).toMatchObject([{ title: 'Ezgi' }])
  expect(warn).toHaveBeenCalledWith('Parça kaydedilemedi:', expect.anything())
})
