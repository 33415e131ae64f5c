/*
 * Checks that library records survive storage and damage, and that signatures, author codes and
 * the usability check keep their rules. Pieces are built with the real editing functions, turned
 * into records and reopened. The damaged cases change one part of a good record, to show whether
 * the file or the editor's part decides the result.
 */
import { expect, test } from 'vitest'
import { richFile } from '../file/fixture'
import { pieceFromFile } from '../file/toPiece'
import { createPiece, firstPiece } from '../piece/create'
import { changePieceCycle } from '../piece/cycle'
import { placeNote } from '../piece/edit'
import { addSection, removeFromOrder } from '../piece/sections'
import { buildLibraryRecord, pieceFromLibraryRecord, summarizeLibraryRecord } from './record'
import { pieceHasNotes, sanitizeAuthorCode, saveSignature } from './saved'
import { isUsablePiece } from './usable'

test('a saved piece comes back with what is hidden or not played', () => {
  // The note covers steps 14 and 15 before the cycle changes, and the added section is taken out
  // of the order again. Both must still come back from the editor's sections.
  const long = placeNote(createPiece({ id: 'mine', level: 'kutu' }), { p: 62, step: 14, len: 2 })
  const piece = removeFromOrder(addSection(changePieceCycle(long, 'c8')), 1)
  const record = buildLibraryRecord(piece, 5)
  const reopened = pieceFromLibraryRecord(structuredClone(record))!
  expect(reopened).toMatchObject({ id: 'mine', sections: piece.sections, order: ['A'] })
  expect(saveSignature(reopened)).toBe(saveSignature(piece))
  expect(summarizeLibraryRecord(record)).toEqual({
    id: 'mine',
    title: 'Adsız parça',
    authorCode: null,
    updatedAt: 5,
    level: 'kutu',
    order: ['A'],
    noteCount: 1,
  })
})

test('damaged records open as far as they can', () => {
  const record = buildLibraryRecord(pieceFromFile(richFile()), 5)
  const withEditor = (change: object) =>
    pieceFromLibraryRecord({ ...record, editor: { ...record.editor, ...change } })
  // X is no section letter, so no editor section remains and the file's own order is used.
  expect(withEditor({ sections: { X: { melody: [], bass: [] } } })!.order).toEqual(['A', 'B', 'A'])
  // Without section A, the order filters down to nothing and the current letter is lost; both fall
  // back to B.
  const onlyB = { sections: { B: record.editor.sections.B }, order: ['A'], current: 'A' }
  expect(withEditor(onlyB)).toMatchObject({ order: ['B'], current: 'B' })
  expect(withEditor({ level: 'expert' })).toBeNull()

  // The schema accepts any `file`, so only reopening fails, inside its catch. The summary counts
  // notes from the editor's sections and still works.
  const withoutFile = { ...record, file: null }
  expect(pieceFromLibraryRecord(withoutFile)).toBeNull()
  expect(summarizeLibraryRecord(withoutFile)).toMatchObject({ noteCount: 4 })
  expect(summarizeLibraryRecord({ id: '' })).toBeNull()
})

test('a signature tells changes of the piece, not how it was put together', () => {
  const piece = firstPiece()
  const { time, sections, ...rest } = piece
  const rebuilt = {
    sections,
    ...rest,
    current: 'B' as const,
    time: Object.fromEntries(Object.entries(time).reverse()) as unknown as typeof time,
  }
  expect(saveSignature(rebuilt)).toBe(saveSignature(piece))
  expect(saveSignature({ ...piece, tonic: 62 })).not.toBe(saveSignature(piece))
  const { title, authorCode, level, scaleId, tonic, order } = piece
  // Equality with a plain stringify shows that the list of signed keys drops no field of this
  // piece. A key absent from that list would vanish from signatures unnoticed.
  const plain = [title, authorCode, level, scaleId, tonic, time, order, sections]
  expect(saveSignature(piece)).toBe(JSON.stringify(plain))
})

test('a bass alone makes a piece worth saving', () => {
  expect(pieceHasNotes(createPiece())).toBe(false)
  expect(pieceHasNotes(placeNote(createPiece(), { p: 48, step: 0, len: 1 }, 'bass'))).toBe(true)
})

test('an author code keeps what codes may hold', () => {
  // Five of the eight typed characters are allowed, so 25 of the 42 added ones fit within the
  // limit of 30.
  expect(sanitizeAuthorCode(' ŞA-1_b!'.padEnd(50, 'x'))).toBe(`A-1_b${'x'.repeat(25)}`)
})

test.each([
  ['nothing', undefined],
  ['an unknown scale', { ...firstPiece(), scaleId: 'gone' }],
  ['a missing section', { ...firstPiece(), current: 'B' }],
  ['a section without bass', { ...firstPiece(), sections: { A: { melody: [] } } }],
  ['notes without places', { ...firstPiece(), sections: { A: { melody: [{}], bass: [] } } }],
  ['no tempo', { ...firstPiece(), time: { ...firstPiece().time, tempo: null } }],
])('a piece with %s is of no use', (_, value) => {
  expect(isUsablePiece(value)).toBe(false)
})
