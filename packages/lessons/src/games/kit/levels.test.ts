/*
 * Checks that a level's own fields win over the game's and that an empty list still gives one
 * level.
 */
import { expect, it } from 'vitest'
import { expandLevels } from './levels'

it('gives levels what they leave out', () => {
  const game = { grouping: [3, 2, 2], levels: [{ bars: 1 }, { grouping: [2, 2, 3] }] }
  expect(expandLevels(game)).toEqual([{ grouping: [3, 2, 2], bars: 1 }, { grouping: [2, 2, 3] }])
  expect(expandLevels({ bars: 2, levels: [] })).toEqual([{ bars: 2 }])
})
