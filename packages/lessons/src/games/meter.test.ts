/*
 * Checks the rules of the meter games as lists of messages, and how levels take over fields from
 * their game. An empty list means that nothing was reported. The optional third entry of a case is
 * the play that goes with the game.
 */
import { expect, it, test } from 'vitest'
import { expandLevels } from '.'
import { type Finding, findings } from './findings'

const target = [2, 2, 3]
const group = (...levels: object[]) => ({ kind: 'group', levels })
const twin = { kind: 'twin', degrees: [1, 3, 5] }

// The lists are compared in order, so the order of the checks is part of what is tested. In the
// elevator case the second level has no routes, which ends the check: the repeated 1, 1 in the
// third level brings no message.
test.each<Finding>([
  [{ kind: 'limp' }, ['limp adımında play olmaz'], [1]],
  [
    { kind: 'limp', levels: [{ grouping: [2, 2, 2] }, {}, { grouping: [3, 3, 3, 3] }] },
    ['limp grouping toplamı 7-11 olmalı', 'limp grouping toplamı 7-11 olmalı'],
  ],
  [group({ task: 'find', target, options: [[2, 3, 2], [3, 2, 2], target] }), []],
  [
    group({ task: 'find', target, options: [target, [3, 2, 2], target] }),
    ['group options içinde target tam bir kez olmalı', 'group options birbirinden farklı olmalı'],
  ],
  [
    group({ target }, { task: 'make', target, ask: 'last' }),
    ['group her tur için task gerekir', 'group ask yalnız count ile'],
  ],
  [{ kind: 'program', levels: [{ count: 2, endLoud: true }], fromLesson: true }, []],
  [{ kind: 'countin', hold: true }, []],
  [
    { kind: 'elevator', levels: [{ routes: [[3, 3, 5], [8]] }, {}, { routes: [[1, 1]] }] },
    ['elevator yolunda aynı kat art arda', 'elevator her tur için routes gerekir'],
  ],
  [{ ...twin, seed: 3, levels: [{ task: 'pair' }, { task: 'which', asks: [3] }] }, []],
  [{ ...twin, task: 'which', asks: [6] }, ['twin asks degrees içinde olmalı']],
  [
    { ...twin, task: 'pair', degrees: [1, 2, 3, 4, 5, 6], asks: [1] },
    ['twin pair en çok 5 kart', 'twin asks yalnız which ile'],
  ],
])('%j: %j', (game, messages, play) => {
  expect(findings(game, play)).toEqual(messages)
})

// A level's own field wins over the game's, as the second grouping shows, and the levels list
// itself is not passed on. With an empty list the game's own fields make up a single level.
it('gives levels what they leave out', () => {
  const game = { grouping: [3, 2, 2], levels: [{ bars: 1 }, { grouping: [2, 2, 3] }] }
  expect(expandLevels(game)).toEqual([{ grouping: [3, 2, 2], bars: 1 }, { grouping: [2, 2, 3] }])
  expect(expandLevels({ bars: 2, levels: [] })).toEqual([{ bars: 2 }])
})
