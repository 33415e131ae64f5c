import { createPiece, type Piece, placeNote } from '@tuvo/kiremo'
import { expect, it, test } from 'vitest'
import { recordPadPress, recordPadRelease } from './recording'

// A step lasts 0.1875 s.
const stepSec = 60 / 80 / 4
const spans = (piece: Piece) => piece.sections.A!.melody.map(({ p, step, len }) => [p, step, len])

function recorded(piece: Piece, step: number, heldSteps: number) {
  const pressed = recordPadPress(piece, 60, step, 10)
  return recordPadRelease(pressed.piece, pressed.press, 10 + heldSteps * stepSec)
}

it.each<[what: string, step: number, heldSteps: number, len: number]>([
  ['as long as the pad was held', 0, 3.4, 3],
  ['never shorter than a step', 0, 0.3, 1],
  ['up to the next note of its pitch', 4, 9, 4],
  ['up to the end of the cycle', 14, 5, 2],
])('a recorded note lasts %s', (_, step, heldSteps, len) => {
  const piece = placeNote(createPiece(), { p: 60, step: 8, len: 1 })
  expect(spans(recorded(piece, step, heldSteps))).toContainEqual([60, step, len])
})

test('a press takes the place of what sounds there, and of nothing else', () => {
  const long = placeNote(createPiece(), { p: 60, step: 0, len: 4 })
  const piece = placeNote(long, { p: 64, step: 2, len: 1 })
  expect(spans(recordPadPress(piece, 60, 18, 0).piece)).toEqual([
    [60, 2, 1],
    [64, 2, 1],
  ])
})

test('a note that was removed while its pad was held stays removed', () => {
  const { press } = recordPadPress(createPiece(), 60, 0, 10)
  const piece = createPiece()
  expect(recordPadRelease(piece, press, 11)).toBe(piece)
})
