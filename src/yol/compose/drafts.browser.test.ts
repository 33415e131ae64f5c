import { createPiece, placeNote } from '@tuvo/kiremo'
import type { LessonPack, PackStep } from '@tuvo/lessons'
import { timeOfCycle } from '@tuvo/theory'
import { beforeEach, expect, test } from 'vitest'
import { listLibraryPieces } from '../../library'
import {
  chainKeyFor,
  clearLessonPieceDrafts,
  lessonIdFor,
  needsEditFromPrevious,
  parseLessonPieceId,
  readLessonPieceDraft,
  writeLessonPieceDraft,
} from './drafts'

const pack = { level: 'satir', scaleId: 'major', cycleId: 'c8' } as LessonPack
const piece = createPiece({ level: 'satir', time: timeOfCycle('c8') })

beforeEach(() => localStorage.clear())

test('the steps of one chain share a piece, a fresh step has its own', () => {
  const lesson = lessonIdFor(3, false)
  const fresh = chainKeyFor(lesson, true, 4)
  expect([lesson, fresh, lessonIdFor(3, true)]).toEqual(['h03', 'h03-s4', 'h03-odev'])

  writeLessonPieceDraft(lesson, piece)
  expect(readLessonPieceDraft(lesson, lesson, pack)).toEqual(piece)
  expect(readLessonPieceDraft(lesson, fresh, pack)).toBeUndefined()
  for (const change of [{ level: 'kutu' }, { cycleId: 'c16' }] as const)
    expect(readLessonPieceDraft(lesson, lesson, { ...pack, ...change })).toBeUndefined()
})

test('whoever looks back at the piece of another chain finds both again, until the lesson ends', () => {
  const chains = ['h16-s7', 'h16-s8', 'h16-odev']
  for (const title of chains) writeLessonPieceDraft(title, { ...piece, title })
  const titles = () => chains.map((chain) => readLessonPieceDraft('h16', chain, pack)?.title)
  expect(titles()).toEqual(chains)
  clearLessonPieceDrafts('h16')
  expect(titles()).toEqual([undefined, undefined, 'h16-odev'])
})

test('a piece that lies in the record of its lesson is still found', () => {
  const draft = { v: 1, chain: 'h16-s7', piece }
  localStorage.setItem('ravelo.yol.piece.v1.h16', JSON.stringify(draft))
  expect(readLessonPieceDraft('h16', 'h16-s7', pack)).toEqual(piece)
  expect(readLessonPieceDraft('h16', 'h16-s8', pack)).toBeUndefined()
})

test('a piece that a newer version of its lesson has no place for is found in the library', async () => {
  const begun = placeNote({ ...piece, title: 'Yarım' }, { p: 60, step: 0, len: 1 })
  writeLessonPieceDraft('h11', begun)
  expect(readLessonPieceDraft('h11', 'h11', { ...pack, cycleId: 'c16' })).toBeUndefined()
  const kept = { title: 'Yarım', id: expect.stringMatching(/^ders-h11-./) }
  await expect.poll(listLibraryPieces).toMatchObject([kept])
})

const halfPiece = {
  level: 'satir',
  scaleId: 'major',
  time: {},
  sections: {},
  order: [],
  current: 'A',
}

test.each([
  'no json',
  '[]',
  '{"v":1,"chain":"h03"}',
  '{"v":2,"chain":"h03","piece":{}}',
  JSON.stringify({ v: 1, chain: 'h03', piece: halfPiece }),
])('a damaged draft %s counts as none', (stored) => {
  localStorage.setItem('ravelo.yol.piece.v1.h03', stored)
  expect(readLessonPieceDraft('h03', 'h03', pack)).toBeUndefined()
})

test.each([
  ['ders-h03-s4', 4],
  ['ders-h03', 0],
  ['ders-h03-odev-s2', undefined],
  ['ders-h04', undefined],
  ['ders-x', undefined],
])('library piece %s is of step %s in week 3', (id, step) => {
  expect(parseLessonPieceId(id, 3)).toBe(step)
})

test('a new question about the same piece asks for a change', () => {
  const grid = (check?: object, more?: object) =>
    ({ kind: 'task', tool: 'grid', check, ...more }) as PackStep
  const listen = { kind: 'task', tool: 'listen' } as PackStep
  const cases: [PackStep[], boolean][] = [
    [[grid({ tiles: 4 }), listen, grid({ tiles: 5 })], true],
    [[grid({ tiles: 4 }), grid({ tiles: 4, saved: true })], false],
    [[grid({ tiles: 4 }), grid({ tiles: 5, fresh: true })], false],
    [[grid({ tiles: 4 }), grid({ tiles: 5 }, { homework: true })], false],
    [[grid(), grid({ tiles: 5 })], true],
    [[grid({ tiles: 4 }), grid()], false],
  ]
  for (const [steps, needsEdit] of cases)
    expect(needsEditFromPrevious(steps, steps.length - 1)).toBe(needsEdit)
})
