import type { MedleyRule } from '@tuvo/lessons'
import { expect, test } from 'vitest'
import {
  bridgeWarning,
  checkMedleyBridge,
  gapsOf,
  isJoinable,
  joinableOrder,
  medleyGroups,
} from './rules'

const steps: MedleyRule = { type: 'steps', max: 1 }
const home: MedleyRule = { type: 'home' }
const count: MedleyRule = { type: 'count', k: 2 }
const pads = [1, 2, 3, 4, 5, 6, 7, 8]

test.each([
  ['small steps', steps, [4], undefined, undefined],
  ['a step that more stones could mend', steps, [2], 'jump', undefined],
  ['a full bridge that does not arrive', steps, [2, 3], 'jump', 'jump'],
  ['a jump at once', steps, [6], 'jump', 'jump'],
  ['not home yet', home, [3], 'home', undefined],
  ['full without home', home, [3, 5], 'home', 'home'],
  ['the upper home', home, [3, 8], undefined, undefined],
  ['one stone of two', count, [3], 'more', undefined],
  ['two stones of two', count, [3, 3], undefined, undefined],
  ['no stone', count, [], 'empty', undefined],
] as const)('%s', (_, rule, bridge, hint, warning) => {
  const ends = { from: 3, to: 5 }
  expect(checkMedleyBridge(rule, ends, [...bridge])).toBe(hint)
  expect(bridgeWarning(rule, ends, [...bridge], 2)).toBe(warning)
})

test('a stone too many is named while there is still room', () => {
  expect(bridgeWarning({ type: 'count', k: 1 }, { from: 1, to: 1 }, [3, 3], 3)).toBe('fewer')
})

test('pieces can be joined when a bridge within the slots exists', () => {
  expect(
    isJoinable(
      steps,
      [
        [3, 1],
        [5, 3],
      ],
      3,
      pads,
    ),
  ).toBe(true)
  expect(
    isJoinable(
      steps,
      [
        [3, 1],
        [5, 3],
      ],
      2,
      pads,
    ),
  ).toBe(false)
  expect(isJoinable(steps, [[3, 1], [8]], 3, pads)).toBe(false)
  expect(isJoinable(steps, [[3, 1], [2, 1], [8]], 3, pads)).toBe(false)
  expect(isJoinable(home, [[3], [5]], 1, [3, 5])).toBe(false)
  expect(isJoinable(count, [[3], [5]], 2, [3])).toBe(true)
})

test.each([
  [
    'only the other way round',
    2,
    [
      [8, 8],
      [1, 7],
    ],
    [1, 0],
  ],
  [
    'in no order',
    2,
    [
      [1, 1],
      [8, 8],
    ],
    undefined,
  ],
  [
    'two of three tunes only',
    3,
    [
      [1, 1],
      [2, 2],
      [8, 8],
    ],
    undefined,
  ],
  [
    'three tunes',
    3,
    [
      [1, 2],
      [7, 8],
      [3, 5],
    ],
    [0, 2, 1],
  ],
] as const)('tunes that can be joined: %s', (_, pieces, tunes, order) => {
  const level = { pieces, slots: 1, rule: steps } as const
  const lists = tunes.map((tune) => [...tune])
  expect(joinableOrder(level, lists, pads)).toEqual(order?.map((index) => lists[index]))
})

test('the medley plays each piece and then its bridge', () => {
  const pieces = [[1, 2], [3], [5, 5]]
  expect(gapsOf(pieces)).toEqual([
    { from: 2, to: 3 },
    { from: 3, to: 5 },
  ])
  const groups = medleyGroups(pieces, [[7], [4, 4]])
  const written = groups.map((group) => group.map(({ d, isBridge }) => (isBridge ? `(${d})` : d)))
  expect(written.map((group) => group.join(' '))).toEqual(['1 2 (7)', '3 (4) (4)', '5 5'])
})
