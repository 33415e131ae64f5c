import type { GridCheck } from '@tuvo/lessons'
import { expect, test } from 'vitest'
import { checkComposition, type MissingRule, pictureOf } from './rules'

test.each<[MissingRule, GridCheck]>([
  ['match', { match: [5, 3, 1] }],
  ['tiles', { minTiles: 5 }],
  ['tiles', { tiles: 2 }],
  ['last', { lastDegree: 1 }],
  ['exact', { lastExact: 8 }],
  ['notLast', { lastNot: 1 }],
  ['uses', { uses: 6 }],
  ['distinct', { distinct: 4 }],
  ['leap', { leap: true }],
  ['stepwise', { maxStep: 1 }],
  ['motifRepeat', { motif: { len: 3, repeat: 1 } }],
  ['motifUp', { motif: { len: 3, up: 1 } }],
  ['motifDown', { motif: { len: 3, down: 1 } }],
  ['lens', { lens: [2, 1, 1] }],
  ['long', { long: 2 }],
  ['lastLen', { lastLen: 3 }],
  ['rest', { rest: true }],
  ['starts', { starts: [0, 2, 4, 6] }],
])('the picture for %s shows a tune that keeps the rule %j', (missing, check) => {
  let step = 0
  const stones = pictureOf(missing, check).flatMap((stone) => {
    const start = step
    step += stone?.len ?? 1
    return stone ? [{ ...stone, start }] : []
  })
  const facts = {
    starts: stones.map(({ start }) => start),
    lens: stones.map(({ len }) => len),
    cycleSteps: step,
  }
  const degrees = stones.map(({ d }) => d)
  expect(checkComposition(degrees, check, facts)).toEqual({ ok: true })
})
