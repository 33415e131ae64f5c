import type { GridCheck } from '@tuvo/lessons'
import { levelRows } from '@tuvo/theory'
import { expect, test } from 'vitest'
import { loadTexts, type TextTree } from '../../i18n/texts'
import { melodyDegrees, rhythmFacts } from './melody'
import {
  checkComposition,
  checkMissingMessage,
  countMotifMoves,
  type MissingRule,
  pictureOf,
} from './rules'

const melody: [degrees: number[], check: GridCheck, missing: string | undefined, key?: string][] = [
  [[], { minTiles: 4 }, 'tiles', 'ek.check.needMin'],
  [[], { lastDegree: 1 }, 'tiles', 'ek.check.needSome'],
  [[1, 2], { tiles: 3 }, 'tiles', 'ek.check.needTiles'],
  [[1, 2, 3], { match: [1, 2, 8] }, 'match', 'ek.check.needMatch'],
  [[1, 3, 5, 8], { lastDegree: 1 }, undefined],
  [[1, 3], { lastDegree: 5 }, 'last', 'ek.check.endDegree'],
  [[1, 3, 8], { lastNot: 1 }, 'notLast', 'ek.check.notEndHome'],
  [[1, 3, 5, 8], { lastExact: 1 }, 'exact', 'ek.check.endLowerHome'],
  [[2, 3, 8], { uses: 1 }, 'uses', 'ek.check.needLowerHome'],
  [[1, 8, 3], { distinct: 3 }, 'distinct', 'ek.check.needDistinct'],
  [[1, 2, 3], { leap: true }, 'leap', 'ek.check.needLeap'],
  [[1, 2, 4], { maxStep: 1 }, 'stepwise', 'ek.check.needStepwise'],
  [[1, 2, 3, 1, 2, 3], { motif: { len: 3, repeat: 1 } }, undefined],
  [[1, 2, 3, 1, 2, 3], { motif: { len: 3, up: 1 } }, 'motifUp', 'mm.check.needUp'],
]

const texts = await loadTexts('tr', 'bundles')
const textOf = (key: string) =>
  key.split('.').reduce<TextTree | string>((tree, part) => (tree as TextTree)[part], texts)

test.each(melody)('melody %j under %j misses %s', (degrees, check, missing, key) => {
  const result = checkComposition(degrees, check)
  expect(result).toEqual(missing ? { ok: false, missing } : { ok: true })
  if (!result.missing) return
  const message = checkMissingMessage(result.missing, check)
  expect(message.key).toBe(key)
  expect(textOf(message.key)).toEqual(expect.any(String))
})

const note = (p: number, step: number, len: number) => ({ p, step, len, vel: 96 })
const filled = [note(60, 0, 2), note(62, 2, 2), note(64, 4, 2), note(60, 6, 2)]

test.each<[GridCheck, typeof filled, string | undefined]>([
  [{ rest: true }, filled, 'rest'],
  [{ rest: true }, filled.slice(0, 3), undefined],
  [{ lens: [2, 2, 1] }, filled.slice(0, 3), 'lens'],
  [{ long: 4 }, filled.slice(0, 3), 'long'],
  [{ starts: [0, 4, 5] }, filled, 'starts'],
  [{ lastLen: 3 }, filled, 'lastLen'],
])('rhythm rule %j', (check, notes, missing) => {
  const degrees = melodyDegrees(notes, levelRows('satir', 'major'))
  expect(checkComposition(degrees, check, rhythmFacts(notes, 8)).missing).toBe(missing)
})

test('a motif is found again after other notes, and never overlaps itself', () => {
  expect(countMotifMoves([1, 2, 3, 5, 2, 3, 4], 3)).toEqual({ repeat: 0, up: 1, down: 0 })
  expect(countMotifMoves([3, 4, 5, 1, 2, 3, 4, 5], 3)).toEqual({ repeat: 0, up: 0, down: 1 })
  expect(countMotifMoves([1, 2, 3, 2, 3], 3)).toEqual({ repeat: 0, up: 0, down: 0 })
})

test('notes keep their place in the melody, also without a row', () => {
  const notes = [note(72, 4, 1), note(61, 2, 1), note(64, 0, 1), note(60, 0, 1)]
  expect(melodyDegrees(notes, levelRows('ravelo', 'major'))).toEqual([1, 3, 0, 8])
})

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
