import { seededRandom } from '@tuvo/lessons'
import { expect, test } from 'vitest'
import { isLadderSolved, ladderTarget, ladderTrayOrder } from './rules'

const stones = [1, 3, 8]

test('an order to hear is neither rising nor falling, and the tray never shows the answer', () => {
  for (let seed = 0; seed < 40; seed++) {
    const heard = ladderTarget(stones, 'heard', seededRandom(seed))
    expect(['1,3,8', '8,3,1']).not.toContain(heard.join())
    const tray = ladderTrayOrder(stones, heard, seededRandom(seed))
    expect(isLadderSolved(tray, stones, heard)).toBe(false)
  }
  expect(ladderTarget(stones, 'heard', () => 0.999)).toEqual([3, 8, 1])
  expect(ladderTrayOrder(stones, stones, () => 0.999)).toEqual([1, 2, 0])
})

test('the upper home is the highest stone', () => {
  expect(isLadderSolved([0, 1, 2], stones, ladderTarget(stones, 'up'))).toBe(true)
  expect(isLadderSolved([2, 1, 0], stones, ladderTarget(stones, 'down'))).toBe(true)
  expect(isLadderSolved([0, 1, undefined], stones, ladderTarget(stones, 'up'))).toBe(false)
})
