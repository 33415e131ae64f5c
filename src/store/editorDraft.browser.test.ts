import { createPiece, firstPiece, type Piece } from '@tuvo/kiremo'
import { deleteDB, openDB } from 'idb'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { deleteRecord, putRecord, readAllRecords } from '../db'
import { useEditorStore } from './editor'
import { loadDraft, saveDraft } from './editorDraft'

const editor = () => useEditorStore.getState()

async function restart() {
  useEditorStore.setState(useEditorStore.getInitialState(), true)
  await editor().initDraft()
}

beforeEach(async () => {
  await deleteRecord('draft', 'current')
  await restart()
})
afterEach(() => vi.restoreAllMocks())

test('the editor comes back as it was left', async () => {
  editor().placeNote(72, 1, 2)
  editor().setShowPatterns(false)
  editor().setVolume(2)
  const { piece, savedSig } = editor()
  await expect.poll(async () => (await loadDraft())?.settings?.volume).toBe(1)
  await restart()
  expect(editor()).toMatchObject({ piece, savedSig, showPatterns: false, volume: 1 })
  await editor().initDraft()
  expect(editor().piece).toEqual(piece)
})

test('a draft without settings keeps those in force, and counts as unsaved', async () => {
  await saveDraft(createPiece({ title: 'Eski' }), undefined, '')
  await restart()
  expect(editor()).toMatchObject({ piece: { title: 'Eski' }, showNumbers: true, savedSig: '' })
})

test('nothing that happens to a borrowed piece is kept', async () => {
  editor().setTitle('Benim')
  await expect.poll(async () => (await loadDraft())?.piece.title).toBe('Benim')
  editor().beginDictation(createPiece())
  editor().placeNote(60, 0)
  editor().setTitle('Dikte')
  editor().setVolume(0.5)
  await restart()
  expect(editor().piece.title).toBe('Benim')
})

test('a damaged draft counts as none', async () => {
  const warn = vi.spyOn(console, 'warn').mockReturnValue()
  const damaged = { id: 'current', piece: { ...firstPiece(), scaleId: 'gone' } }
  await putRecord('draft', damaged)
  await restart()
  expect(warn).toHaveBeenCalledWith('Failed to load draft from IndexedDB:', expect.any(Error))
  expect(editor()).toMatchObject({ piece: firstPiece(), isDraftLoaded: true })
})

const titlesOf = async (store: 'draft' | 'pieces') => {
  const records = (await readAllRecords(store)) as { title?: string; piece?: Piece }[]
  return records.map(({ title, piece }) => title ?? piece?.title)
}

function draftOf(title: string) {
  const piece = { ...firstPiece(), title }
  return { id: 'current', piece, savedSig: '', updatedAt: 1, window: 'other' }
}

test('unsaved work that an older version in another tab holds back is not lost', async () => {
  vi.spyOn(console, 'warn').mockReturnValue()
  await deleteDB('tuvo-ravelo')
  const old = await openDB('tuvo-ravelo', 1, {
    upgrade: (db) => db.createObjectStore('draft', { keyPath: 'id' }),
  })
  await old.put('draft', draftOf('Dün'))
  await restart()
  editor().setTitle('Bugün')
  old.close()
  await expect
    .poll(() => {
      editor().setVolume(Math.random())
      return titlesOf('draft')
    })
    .toEqual(['Bugün'])
  expect(await titlesOf('pieces')).toEqual(['Dün'])
})

test('two windows do not write over the unsaved work of each other', async () => {
  await deleteDB('tuvo-ravelo')
  for (const title of ['Onun', 'Onun ezgisi']) {
    editor().setTitle('Benim')
    await expect.poll(() => titlesOf('draft')).toEqual(['Benim'])
    await putRecord('draft', draftOf(title))
    localStorage.setItem('ravelo.draft.window', 'other')
    editor().setTitle('Benimki')
    await expect.poll(() => titlesOf('draft')).toEqual(['Benimki'])
  }
  expect(await titlesOf('pieces')).toEqual(['Onun ezgisi'])
})
