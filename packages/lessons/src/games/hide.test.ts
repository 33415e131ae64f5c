/*
 * Tests the hide rules, the spread between sounds and the warning for a fixed seed.
 */
import { expect, it } from 'vitest'
import { hideSpreadEnough } from './hide'
import { testRules, testWay } from './testRules'

const hide = { kind: 'hide', task: 'which', degrees: [1, 2, 3, 5, 6] }

// In the last case the second level sets no task or degrees; it takes them from the game, so only
// find is reported.
testRules([
  [hide, ['hide adımında play olmaz'], [1]],
  [
    { ...hide, degrees: [1, 2, 3, 8] },
    ['hide seviye 1: which için degrees en az voices + 3 olmalı (içeride olmayan 3 aday)'],
  ],
  [
    { ...hide, levels: [{ task: 'how-many', count: 3 }, { find: 'low' }] },
    ['hide seviye 1: count voices değerini aşamaz', 'hide seviye 2: find yalnız low-high ile'],
  ],
])

// From 1, 2, 3, 4 only 1 and 3 count. In 5, 3, 8 the 8 counts as 1, which gives 1, 3, 5.
it('spreads hidden sounds', () => {
  expect(hideSpreadEnough([1, 2, 3, 4], 3)).toBe(false)
  expect(hideSpreadEnough([5, 3, 8], 3)).toBe(true)
})

testWay([[{ ...hide, seed: 1 }, 'her tur aynı olur']])
