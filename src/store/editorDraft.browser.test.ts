import { createPiece, firstPiece } from '@tuvo/kiremo'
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

test('unsaved work that an older version in another tab holds back is not lost', async () => {
  vi.spyOn(console, 'warn').mockReturnValue()
  await deleteDB('tuvo-ravelo')
  const old = await openDB('tuvo-ravelo', 1, {
    upgrade: (db) => db.createObjectStore('draft', { keyPath: 'id' }),
  })
  await old.put('draft', { id: 'current', piece: { ...firstPiece(), title: 'Dün' }, savedSig: '' })
  await restart()
  editor().setTitle('Bugün')
  old.close()
  await expect
    .poll(async () => {
      editor().setVolume(Math.random())
      return (await loadDraft())?.piece.title
    })
    .toBe('Bugün')
  expect(await readAllRecords('pieces')).toEqual([expect.objectContaining({ title: 'Dün' })])
})
