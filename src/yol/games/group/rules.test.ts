import { expect, test } from 'vitest'
import { answerChoices, groupsFromCuts, toggleCut } from './rules'

test('cuts in any order make baskets, and a second touch takes one away', () => {
  let cuts: number[] = []
  for (const bead of [4, 2, 6]) cuts = toggleCut(cuts, bead)
  expect(groupsFromCuts(9, cuts)).toEqual([2, 2, 2, 3])
  expect(groupsFromCuts(9, toggleCut(cuts, 4))).toEqual([2, 4, 3])
  expect(groupsFromCuts(9, [])).toEqual([9])
  expect(groupsFromCuts(9, [0, 9, 12])).toEqual([9])
})

test('four answers at least', () => {
  expect(answerChoices([2, 3])).toEqual([1, 2, 3, 4])
})
