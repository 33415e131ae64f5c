import { expect, test } from 'vitest'
import { createPiece } from './create'
import { CYCLE_PRESETS, changePieceCycle } from './cycle'
import { placeNote } from './edit'
import { withExampleMelody } from './example'
import { addSection, appendToOrder } from './sections'
import { timeline } from './timeline'
import type { Piece } from './types'

const spans = (piece: Piece) => timeline(piece, 'melody').map(({ p, step, len }) => [p, step, len])

test('sections follow one another as often as the order names them', () => {
  const first = placeNote(createPiece(), { p: 60, step: 3, len: 2 })
  const both = placeNote(addSection(first), { p: 64, step: 0, len: 1 })
  expect(spans(appendToOrder(both, 'A'))).toEqual([
    [60, 3, 2],
    [64, 16, 1],
    [60, 35, 2],
  ])
})

test('a shorter cycle hides notes and a longer one shows them again', () => {
  const early = placeNote(createPiece(), { p: 60, step: 6, len: 4 })
  const piece = placeNote(early, { p: 62, step: 8, len: 1 })
  const shorter = changePieceCycle(piece, 'c8')
  expect(spans(shorter)).toEqual([[60, 6, 2]])
  expect(spans(changePieceCycle(shorter, 'c16'))).toEqual(spans(piece))
})

test('cycles bring their time, and the swing stays', () => {
  const swinging = createPiece({ time: { swing: 0.5 } })
  expect(changePieceCycle(swinging, 'c9').time).toEqual({
    stepValue: '1/8',
    cycleSteps: 9,
    grouping: [2, 2, 2, 3],
    tempo: { bpm: 90, per: '1/8' },
    swing: 0.5,
  })
  expect(changePieceCycle(swinging, 'constructor').time.cycleSteps).toBe(8)
  expect(CYCLE_PRESETS.get('c5')?.tempo).toEqual({ bpm: 240, per: '1/8' })
})

test.each([
  ['kutu', 'c8', [1, 3, 5, 1], 2],
  ['satir', 'c9', [1, 3, 2, 1], 3],
  ['satir', 'c16', [1, 3, 5, 3, 4, 2, 1], 4],
  ['ravelo', 'c7', [1, 2, 3, 5, 4, 1], 1],
  ['ravelo', 'c6', [1, 2, 3, 5, 4], 1],
] as const)('the example for %s in %s fits its cycle', (level, cycleId, degrees, lastLength) => {
  const melody = withExampleMelody(changePieceCycle(createPiece({ level }), cycleId)).sections.A!
    .melody
  const majorPitches = [60, 62, 64, 65, 67]
  expect(melody.map((note) => majorPitches.indexOf(note.p) + 1)).toEqual(degrees)
  expect(melody[melody.length - 1]!.len).toBe(lastLength)
})
