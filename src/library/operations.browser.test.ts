import {
  buildLibraryRecord,
  createPiece,
  firstPiece,
  type LibraryRecord,
  type Piece,
  pieceHasNotes,
  placeNote,
  saveSignature,
} from '@tuvo/kiremo'
import { beforeEach, expect, test, vi } from 'vitest'
import { deleteRecord, getSetting, listPieceRecords, putRecord, putSetting } from '../db'
import { useEditorStore } from '../store/editor'
import { loadDraft, OWN_RESCUED_ID } from '../store/editorDraft'
import {
  deleteLibraryPiece,
  duplicateLibraryPiece,
  getLibraryPiece,
  listLibraryPieces,
  openPieceInEditor,
  renameLibraryPiece,
  saveCurrentPiece,
  saveLessonPiece,
  savePieceAs,
  startNewPiece,
} from './operations'

const editor = () => useEditorStore.getState()

function isUnsaved(): boolean {
  return pieceHasNotes(editor().piece) && saveSignature(editor().piece) !== editor().savedSig
}

function tune(title: string): Piece {
  return placeNote(createPiece({ title }), { p: 60, step: 0, len: 1 })
}

const titles = async () => (await listLibraryPieces()).map(({ title }) => title).sort()

beforeEach(async () => {
  const records = (await listPieceRecords()) as { id: string }[]
  await Promise.all(records.map(({ id }) => deleteRecord('pieces', id)))
  editor().loadPiece(firstPiece())
})

test('a piece is saved under one id, however fast the taps come', async () => {
  editor().setTitle('  ')
  const [first, second] = await Promise.all([saveCurrentPiece('Parça'), saveCurrentPiece('Parça')])
  expect([first, second]).toEqual([first, { status: 'saved', title: 'Parça 1' }])
  const pieces = await listLibraryPieces()
  expect(pieces).toHaveLength(1)
  expect(editor().piece).toMatchObject({ id: pieces[0].id, title: 'Parça 1' })
  expect(isUnsaved()).toBe(false)
})

test('what is written while a piece is saved stays unsaved', async () => {
  const saving = saveCurrentPiece('Parça')
  editor().placeNote(62, 0)
  await saving
  expect(isUnsaved()).toBe(true)
  expect(editor().piece.sections.A!.melody).toHaveLength(7)
})

test.each<[string, () => void]>([
  ['emptied', () => editor().clearNotes()],
  [
    'emptied stone by stone',
    () => {
      for (const { p, step } of editor().piece.sections.A!.melody) editor().removeNote(p, step)
    },
  ],
  ['given to the sample tune', () => editor().loadExample()],
])(
  'a song that is written on a board that was %s stands beside the saved one',
  async (_, empty) => {
    await saveCurrentPiece('Parça')
    const { id } = editor().piece
    empty()
    while (editor().canUndo) editor().undo()
    expect(editor().piece.id).toBe(id)
    while (editor().canRedo) editor().redo()
    editor().placeNote(71, 7)
    expect(await saveCurrentPiece('Parça')).toMatchObject({ title: 'İlk parçam' })
    editor().placeNote(69, 7)
    await saveCurrentPiece('Parça')
    editor().clearNotes()
    editor().placeNote(60, 0)
    await saveCurrentPiece('Parça')
    expect(await titles()).toEqual(['İlk parçam', 'İlk parçam', 'İlk parçam'])
    expect((await getLibraryPiece(id))!.sections).toEqual(firstPiece().sections)
  },
)

test('a song of several sections stays when one is emptied for a song of another name', async () => {
  editor().addSection()
  for (const step of [0, 2, 4]) editor().placeNote(67, step)
  editor().setTitle('Yağmur')
  await saveCurrentPiece('Parça')
  const { sections } = editor().piece

  editor().setTitle('Yağmur şarkısı')
  editor().placeNote(60, 6)
  await saveCurrentPiece('Parça')
  expect(await titles()).toEqual(['Yağmur şarkısı'])
  editor().removeNote(60, 6)
  await saveCurrentPiece('Parça')

  const { id } = editor().piece
  editor().clearNotes()
  editor().placeNote(60, 0)
  editor().setTitle('Güneş')
  await saveCurrentPiece('Parça')
  expect(await titles()).toEqual(['Güneş', 'Yağmur şarkısı'])
  expect((await getLibraryPiece(id))!.sections).toEqual(sections)
})

test('what another window has left unsaved is not written over', async () => {
  await saveCurrentPiece('Parça')
  const piece = tune('Onun')
  const draft = { id: 'current', piece, savedSig: '', updatedAt: 1, window: 'other' }
  await putRecord('draft', draft)
  localStorage.setItem('ravelo.draft.window', 'other')
  await saveCurrentPiece('Parça')
  expect(await titles()).toEqual(['Onun', 'İlk parçam'])
})

test('a copy that another window has made of an unsaved song goes once the song is saved', async () => {
  const rescued = buildLibraryRecord({ ...editor().piece, id: OWN_RESCUED_ID }, 1)
  await putRecord('pieces', { ...rescued, draftOf: editor().piece.id } as LibraryRecord)
  editor().placeNote(64, 0)
  await saveCurrentPiece('Parça')
  expect(await titles()).toEqual(['İlk parçam'])

  await putRecord('pieces', { ...rescued, draftOf: 'another piece' } as LibraryRecord)
  editor().placeNote(65, 0)
  await saveCurrentPiece('Parça')
  expect(await listLibraryPieces()).toHaveLength(2)
})

test('what another window saved meanwhile is not written over', async () => {
  await saveCurrentPiece('Parça')
  const { id, title } = editor().piece
  await savePieceAs(tune(''), id, title)
  editor().placeNote(62, 0)
  expect(await saveCurrentPiece('Parça')).toEqual({ status: 'saved', title })
  expect(isUnsaved()).toBe(false)
  editor().placeNote(64, 0)
  await saveCurrentPiece('Parça')
  const pieces = await listLibraryPieces()
  expect(pieces.map((piece) => [piece.title, piece.noteCount])).toEqual([
    [title, 8],
    [title, 1],
  ])
})

test('nothing is saved without notes, while the editor is lent, or when the file refuses it', async () => {
  editor().beginDictation(createPiece())
  expect(await saveCurrentPiece('Parça')).toMatchObject({ status: 'dictation' })
  editor().endDictation()
  editor().clearNotes()
  expect(await saveCurrentPiece('Parça')).toMatchObject({ status: 'empty' })
  expect(await savePieceAs(createPiece(), 'ders-1', 'Ders')).toMatchObject({ status: 'empty' })

  const warn = vi.spyOn(console, 'warn').mockReturnValue()
  const unknown = { ...tune('Ezgi'), scaleId: 'gone' }
  expect(await savePieceAs(unknown, 'ders-1', 'Ders')).toEqual({ status: 'failed', title: 'Ders' })
  expect(warn).toHaveBeenCalledWith('Ders parçası kaydedilemedi:', expect.anything())
  expect(await listPieceRecords()).toEqual([])
})

test('renaming the open piece does not count its later stones as saved', async () => {
  await saveCurrentPiece('Parça')
  const { id } = editor().piece
  expect(await renameLibraryPiece(id, ` ${'a'.repeat(70)} `)).toBe(true)
  expect(editor().piece.title).toBe('a'.repeat(60))
  expect(isUnsaved()).toBe(false)

  editor().placeNote(62, 0)
  expect(await renameLibraryPiece(id, 'Yeni')).toBe(true)
  expect(editor().piece).toMatchObject({
    title: 'Yeni',
    sections: { A: { melody: { length: 7 } } },
  })
  expect(isUnsaved()).toBe(true)
  expect(await renameLibraryPiece(id, '  ')).toBe(false)
  expect((await getLibraryPiece(id))!.title).toBe('Yeni')
})

test('renaming does not write over what another window saved meanwhile either', async () => {
  await saveCurrentPiece('Parça')
  const { id } = editor().piece
  await savePieceAs(tune(''), id, 'Bahar')
  await renameLibraryPiece(id, 'Yaz')
  expect(editor().piece.title).toBe('Yaz')
  expect(await saveCurrentPiece('Parça')).toEqual({ status: 'saved', title: 'Yaz' })
  expect((await getLibraryPiece(id))!.sections.A!.melody).toHaveLength(1)
})

test('a copy stands first in the list and its long title keeps the suffix', async () => {
  await savePieceAs(tune(''), 'ilk', 'x'.repeat(60))
  await new Promise((resolve) => setTimeout(resolve, 2))
  expect(await duplicateLibraryPiece('ilk', '(kopya)')).toBe(true)
  const titles = (await listLibraryPieces()).map(({ title }) => title)
  expect(titles).toEqual([`${'x'.repeat(52)} (kopya)`, 'x'.repeat(60)])
})

test('pieces keep the name that they were given, also where another one has it', async () => {
  for (const id of ['duet', 'other'])
    expect(await savePieceAs(tune(''), id, 'Bahar')).toEqual({ status: 'saved', title: 'Bahar' })
  for (const _ of 'ab') await duplicateLibraryPiece('duet', '(kopya)')
  editor().setTitle('Bahar')
  expect(await saveCurrentPiece('Parça')).toEqual({ status: 'saved', title: 'Bahar' })
  const copies = ['Bahar (kopya)', 'Bahar (kopya)']
  expect(await titles()).toEqual(['Bahar', 'Bahar', 'Bahar', ...copies])
})

test('pieces can be opened and deleted, and a damaged one does no harm', async () => {
  await savePieceAs(tune(''), 'bir', 'Bir')
  await putRecord('pieces', { id: 'damaged' })
  expect(await listLibraryPieces()).toHaveLength(1)
  expect(await openPieceInEditor('damaged')).toBe(false)
  expect(await duplicateLibraryPiece('damaged', '(kopya)')).toBe(false)
  expect(await openPieceInEditor('bir')).toBe(true)
  expect(editor().piece).toMatchObject({ id: 'bir', title: 'Bir' })
  expect(await deleteLibraryPiece('bir')).toBe(true)
  expect(await listLibraryPieces()).toEqual([])
  expect(editor().piece.id).toBe('bir')
  expect(isUnsaved()).toBe(true)
  expect(await saveCurrentPiece('Parça')).toMatchObject({ status: 'saved' })
  expect(await getLibraryPiece('bir')).not.toBeNull()
})

test('a new piece is empty and otherwise like the open one', () => {
  editor().loadPiece({ ...tune('Eski'), id: 'eski', level: 'kopru', authorCode: 'OGR-07' })
  editor().addSection()
  startNewPiece()
  const { piece, canUndo } = editor()
  expect(piece).toMatchObject({ title: '', level: 'kopru', authorCode: 'OGR-07', order: ['A'] })
  expect(piece.sections).toEqual({ A: { melody: [], bass: [] } })
  expect(piece.id).not.toBe('eski')
  expect([canUndo, isUnsaved()]).toEqual([false, false])
})

test('the browser is asked to keep what a child has saved, unless it would ask the child', async () => {
  const persist = vi.spyOn(navigator.storage, 'persist').mockResolvedValue(true)
  const browser = vi.spyOn(navigator, 'userAgent', 'get')
  browser.mockReturnValue('Mozilla/5.0 (Android 13; Mobile; rv:140.0) Gecko/140.0 Firefox/140.0')
  await savePieceAs(tune('Ezgi'), 'tune', 'Ezgi')
  expect(persist).not.toHaveBeenCalled()
  browser.mockRestore()
  await savePieceAs(tune('Ezgi'), 'tune', 'Ezgi')
  expect(persist).toHaveBeenCalledTimes(1)
})

const lesson = (p: number) =>
  saveLessonPiece(placeNote(createPiece(), { p, step: 0, len: 1 }), 'ders-h04', 'Soru · 4')

test('a lesson that is played again replaces what it has written itself', async () => {
  await lesson(60)
  await openPieceInEditor('ders-h04')
  await lesson(62)
  expect(await titles()).toEqual(['Soru · 4'])
  // The earlier piece is still open, and now a piece of its own.
  editor().placeNote(64, 2)
  expect(await saveCurrentPiece('Parça')).toEqual({ status: 'saved', title: 'Soru · 4' })
  expect((await getLibraryPiece('ders-h04'))!.sections.A!.melody).toMatchObject([{ p: 62 }])
})

test.each<[string, () => void, string[]]>([
  ['a name', () => editor().setTitle('Benim şarkım'), ['Benim şarkım', 'Soru · 4']],
  ['a stone', () => editor().placeNote(64, 2), ['Soru · 4', 'Soru · 4']],
  ['the tempo', () => editor().setTempoBpm(120), ['Soru · 4', 'Soru · 4']],
])('a lesson leaves its piece once the child has changed %s', async (_, change, expected) => {
  await lesson(60)
  await openPieceInEditor('ders-h04')
  change()
  await saveCurrentPiece('Parça')
  await putSetting('stagePlayed', ['ders-h04'])
  const song = saveSignature(editor().piece)

  // The lesson has borrowed the editor, and the song waits there.
  editor().beginDictation(createPiece())
  await lesson(62)
  await lesson(65)
  editor().endDictation()
  expect(await titles()).toEqual(expected)
  const { id } = editor().piece
  expect(id).toMatch(/^ders-h04-./)
  expect(saveSignature((await getLibraryPiece(id))!)).toBe(song)
  expect(await getSetting('stagePlayed')).toEqual([id])
  expect((await loadDraft())!.piece.id).toBe(id)

  editor().placeNote(67, 4)
  await saveCurrentPiece('Parça')
  expect(await titles()).toEqual(expected)
})

test("a piece that wasn't written by a lesson stays, even if it has the lesson's id", async () => {
  await savePieceAs(tune(''), 'ders-h04', 'Soru · 4')
  await lesson(62)
  expect(await titles()).toEqual(['Soru · 4', 'Soru · 4'])
})
