import { createPiece, type Piece, type PieceNote } from '@tuvo/kiremo'
import { levelRows } from '@tuvo/theory'
import { expect, test } from 'vitest'
import { buildTunePool, pickPlayableTunes, pieceToTimedTune, type TunePoolItem } from './tunePool'

const rows = levelRows('satir', 'major')
const pitchOf = (degree: number) => rows.find((row) => row.degree === degree && row.octave === 0)!.p
const note = (degree: number, step: number, len = 1): PieceNote => ({
  p: pitchOf(degree),
  step,
  len,
  vel: 90,
})
const section = (...melody: PieceNote[]) => ({ melody, bass: [] })
const pieceOf = (id: string, ...degrees: number[]): Piece => ({
  ...createPiece({ level: 'satir' }),
  id,
  title: id,
  sections: { A: section(...degrees.map((degree, step) => note(degree, step))) },
})
const tuneOf = (week: number, ...notes: number[]) => ({ week, at: `at-${week}`, notes })
const idsOf = (items: TunePoolItem[]) => items.map(({ id, n }) => `${id} ${n}`)
const starters = ['starter-walk 1', 'starter-rise 2', 'starter-wave 3', 'starter-home 4']

const pieces = [
  pieceOf('ders-h05-s7', 1, 2, 3),
  pieceOf('ders-h05', 3, 2, 1),
  pieceOf('ders-h05-odev', 1),
  pieceOf('mine', 2),
]
const tunes = [tuneOf(4, 1, 2, 3, 4), tuneOf(5, 5, 4, 3, 2)]

test('what this lesson made comes first, by its steps, and is numbered by itself', () => {
  const pool = buildTunePool({ week: 5, fromLesson: true, order: 'saved', rows, pieces, tunes })
  expect(idsOf(pool)).toEqual([
    'piece-ders-h05 1',
    'piece-ders-h05-s7 2',
    'tune-at-5 3',
    'tune-at-4 1',
    ...starters,
  ])
})

test('without the lesson everything saved stands together, the newest tune first', () => {
  const pool = buildTunePool({ week: 5, otherPieces: true, rows, pieces, tunes })
  expect(idsOf(pool)).toEqual([
    'tune-at-5 1',
    'tune-at-4 2',
    'piece-ders-h05-s7 3',
    'piece-ders-h05 4',
    'piece-ders-h05-odev 5',
    'piece-mine 6',
    ...starters,
  ])
})

test('a piece is read section after section, each once, with its rests', () => {
  const piece = createPiece({ level: 'satir' })
  const { cycleSteps } = piece.time
  const played: Piece = {
    ...piece,
    order: ['A', 'B', 'A'],
    current: 'C',
    sections: {
      A: section(note(1, 1, 3), note(3, 2)),
      B: section({ ...note(2, 0), p: 1 }),
      C: section(note(5, 0)),
    },
  }
  expect(pieceToTimedTune(played, rows)).toEqual({
    notes: [1, 3, 5],
    timed: [
      { d: 1, len: 3, gap: 0 },
      { d: 3, len: 1, gap: 0 },
      { d: 5, len: 1, gap: 2 * cycleSteps - 4 },
    ],
  })
})

const pick = (own: number[][], options: Partial<Parameters<typeof pickPlayableTunes>[1]> = {}) => {
  const ownTunes = own.map((notes, i) => tuneOf(i + 1, ...notes)).reverse()
  const pool = buildTunePool({ week: 16, rows, pieces: [], tunes: ownTunes })
  const chosen = pickPlayableTunes(pool, {
    minNotes: 1,
    maxNotes: 8,
    want: 3,
    playable: (degree) => degree <= 7,
    ...options,
  })
  return chosen.map(({ id }) => id.replace(/^.*-/, ''))
}

test("all tunes of the child's own stay, and starters fill up the rest", () => {
  expect(pick([])).toEqual(['walk', 'rise', 'wave'])
  expect(pick([[1, 2, 3, 4]])).toEqual(['1', 'walk', 'rise'])
  expect(
    pick([
      [1, 2, 3, 4],
      [1, 2, 3, 5],
      [1, 2, 3, 6],
      [1, 2, 3, 7],
    ]),
  ).toEqual(['1', '2', '3', '4'])
})

test('equal beginnings count once, also when the tune that has them is left out', () => {
  expect(pick([[1, 2, 3, 2, 5, 5]], { maxNotes: 4 })).toEqual(['1', 'rise', 'wave'])
  const walk = [1, 2, 3, 2, 1, 2, 3, 5]
  expect(pick([[1, 1, 1, 1], walk], { maxOwn: 1 })).toEqual(['1', 'rise', 'wave'])
})

test('no tune is offered that the pads cannot play', () => {
  expect(pick([], { playable: (degree) => [1, 3, 5].includes(degree) })).toEqual([])
})
