/*
 * Covers the messages for a faulty second round and the verdicts on a set of chosen endings.
 */
import { expect, it } from 'vitest'
import { endingStatus } from './ending'
import { testRules } from './testRules'

const ending = {
  tunes: [
    [1, 3],
    [5, 3],
  ],
  endings: [1, 3, 5],
  home: 1,
}

// In round 2 the endings 1, 8, 1 repeat and are all home, and home 2 equals the number of tunes.
testRules([
  [
    { kind: 'ending', levels: [ending, { ...ending, home: 2, endings: [1, 8, 1] }] },
    [
      'ending turu 2: ending endings tekrarsız olmalı',
      'ending turu 2: ending home ezgi sayısından az olmalı (biri uzakta kalmalı)',
      'ending turu 2: ending taşları arasında uzakta biten bir son yok',
    ],
  ],
])

// With home 1, choosing 1 and 8 makes two home endings, while 3 and 8 make exactly one.
it('counts both homes among the endings', () => {
  const level = { ...ending, home: 1 }
  expect(endingStatus(level, [1, null])).toBe('open')
  expect(endingStatus(level, [1, 8])).toBe('tooMany')
  expect(endingStatus(level, [3, 5])).toBe('tooFew')
  expect(endingStatus(level, [3, 8])).toBe('ok')
})
