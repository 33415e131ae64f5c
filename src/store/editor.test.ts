import { createPiece, firstPiece, type Piece, saveSignature } from '@tuvo/kiremo'
import { beforeEach, describe, expect, it, test } from 'vitest'
import { useEditorStore } from './editor'

const editor = () => useEditorStore.getState()
const melody = () => editor().piece.sections.A!.melody
const isUnsaved = () => saveSignature(editor().piece) !== editor().savedSig

beforeEach(async () => {
  useEditorStore.setState(useEditorStore.getInitialState(), true)
  await editor().initDraft()
  editor().loadPiece(createPiece({ id: 'mine', title: 'Benim' }))
})

test('nothing can be edited before the draft has loaded', () => {
  useEditorStore.setState(useEditorStore.getInitialState(), true)
  editor().placeNote(72, 1)
  editor().setTitle('Yeni')
  expect(editor().piece).toEqual(firstPiece())
})

describe('undo', () => {
  it('goes back fifty steps and forth again', () => {
    for (let tone = 0; tone < 51; tone++) editor().placeNote(tone, 0)
    for (let step = 0; step < 60; step++) editor().undo()
    expect(melody()).toHaveLength(1)
    expect(editor()).toMatchObject({ canUndo: false, canRedo: true })
    for (let step = 0; step < 60; step++) editor().redo()
    expect(melody()).toHaveLength(51)
    expect(editor()).toMatchObject({ canUndo: true, canRedo: false })
  })

  it('remembers only what changed something', () => {
    editor().placeNote(60, 0)
    const { piece, undoStack } = editor()
    editor().placeNote(60, 0)
    editor().extendNote(60, 0, 1)
    editor().removeNote(62, 0)
    editor().setLevel(piece.level)
    editor().setScale(piece.scaleId)
    editor().setScale(piece.scaleId, piece.tonic)
    editor().selectSection('A')
    editor().removeSection('A')
    expect(editor().piece).toBe(piece)
    expect(editor().undoStack).toBe(undoStack)
    editor().setCycle('c16')
    expect(editor().undoStack).toHaveLength(2)
  })

  it('keeps what the piece is called and whose it is', () => {
    editor().placeNote(60, 0)
    editor().markSaved({ ...editor().piece, id: 'saved', title: 'Parça 4' })
    editor().setAuthorCode('OGR-07')
    const names = { id: 'saved', title: 'Parça 4', authorCode: 'OGR-07' }
    editor().undo()
    expect(editor().piece).toMatchObject({ ...names, sections: { A: { melody: [] } } })
    editor().redo()
    expect(editor().piece).toMatchObject(names)
    expect(melody()).toHaveLength(1)
  })

  it('keeps the tempo, unless the step was another cycle', () => {
    const bpm = () => editor().piece.time.tempo.bpm
    editor().placeNote(60, 0)
    editor().setTempoBpm(120)
    editor().undo()
    expect([melody().length, bpm()]).toEqual([0, 120])
    editor().setCycle('c9')
    editor().setTempoBpm(200)
    editor().undo()
    expect(bpm()).toBe(120)
    editor().redo()
    expect(bpm()).toBe(200)
  })
})

describe('saving', () => {
  it('leaves what was written meanwhile unsaved', () => {
    editor().placeNote(60, 0)
    const written = editor().piece
    editor().placeNote(62, 1)
    editor().markSaved({ ...written, title: 'Parça 1' }, written)
    expect(melody()).toHaveLength(2)
    expect(editor().piece.title).toBe('Parça 1')
    expect(isUnsaved()).toBe(true)
    editor().markSaved(editor().piece)
    expect(isUnsaved()).toBe(false)
  })

  it('does not reach a piece that was opened meanwhile', () => {
    const written = editor().piece
    editor().loadPiece(createPiece({ id: 'other' }))
    const { piece } = editor()
    editor().markSaved({ ...written, title: 'Parça 1' }, written)
    expect(editor().piece).toBe(piece)
    expect(isUnsaved()).toBe(false)
  })
})

test("a borrowed piece leaves the child's own one and its history as they were", () => {
  editor().placeNote(60, 0)
  const { piece, undoStack } = editor()
  const borrowed: Piece = createPiece({ title: 'Dikte', level: 'kutu' })
  editor().beginDictation(borrowed)
  editor().setLevel('satir')
  editor().addSection()
  editor().loadExample()
  editor().setCycle('c8')
  expect(editor().piece).toBe(borrowed)
  editor().placeNote(64, 2)
  expect(editor()).toMatchObject({ canUndo: true, undoStack: [borrowed] })
  editor().beginDictation(borrowed)
  editor().endDictation()
  expect(editor()).toMatchObject({ piece, undoStack, canUndo: true, dictationSnapshot: null })
})

test('the tempo stays within its limits', () => {
  const bpmOf = (bpm: number) => {
    editor().setTempoBpm(bpm)
    return editor().piece.time.tempo.bpm
  }
  expect([12.6, 99.5, 301].map(bpmOf)).toEqual([40, 100, 300])
})

test('stones always show numbers or patterns', () => {
  editor().setShowPatterns(false)
  editor().setShowNumbers(false)
  expect(editor()).toMatchObject({ showNumbers: true, showPatterns: false })
  editor().resetPiece()
  expect(editor()).toMatchObject({ showNumbers: true, showPatterns: true, canUndo: false })
  expect(isUnsaved()).toBe(true)
})

test('notes that the level hides are counted', () => {
  editor().placeNote(62, 0)
  editor().setLevel('kutu')
  expect(editor().hiddenNoteCount).toBe(1)
  editor().undo()
  expect(editor().hiddenNoteCount).toBe(0)
})
