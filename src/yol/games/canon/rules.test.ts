import { toDegreeNote } from '@tuvo/lessons'
import { expect, test } from 'vitest'
import { canonSounds, checkCanonMake, entrySquare } from './rules'

const notes = [1, 2, 3, 1].map(toDegreeNote)

test('the second voice enters when the first reaches the next note, an octave below', () => {
  expect([1, 2].map((offset) => entrySquare(notes, offset))).toEqual([2, 4])
  const sounds = canonSounds({
    notes: [...notes, { d: 0, len: 2 }],
    offset: 2,
    follower: 'low',
    squareSec: 0.5,
    octave: 12,
    pitchOf: (degree) => (degree > 0 ? 60 + degree : undefined),
  })
  expect(sounds.map(({ p }) => p)).toEqual([61, 62, 63, 61, 49, 50, 51, 49])
  expect(sounds[4]).toMatchObject({ at: 2, tag: '1:0' })
})

test.each([
  [[3, 3, 3, 3], {}, 'hintFlat'],
  [[1, 2, 4, 5], {}, 'hintClash'],
  [[1, 7, 1, 7], {}, 'hintClash'],
  [[1, 3, 5, 1], {}, undefined],
  [[1, 3, 5, 1], { avoid: [2] }, 'hintClash'],
  [[1, 3, 2, 5], { offset: 2 }, 'hintClash'],
  [[1, 2, undefined, 5], {}, undefined],
])('%j with %j: %s', (written, rules, hint) => {
  expect(checkCanonMake(rules, written)).toBe(hint)
})
