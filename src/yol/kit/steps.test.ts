import type { PackStep } from '@tuvo/lessons'
import { levelRows } from '@tuvo/theory'
import { expect, test } from 'vitest'
import { narrationIndex, narrationUrl, nextStepIndex, stepKindOf } from './steps'
import { rowForDegree, stonesToPitchItems } from './stones'

const task = (more: object) => ({ kind: 'task', text: { tr: 'a', en: 'a' }, ...more }) as PackStep

test('a step goes by its game, its tool, or as something to read', () => {
  const kinds = [
    task({ tool: 'game', game: { kind: 'echo' } }),
    task({ tool: 'game' }),
    task({ tool: 'pad' }),
    task({}),
    { kind: 'home_game', rounds: 3 } as PackStep,
  ].map(stepKindOf)
  expect(kinds).toEqual(['echo', 'read', 'pad', 'read', 'home_game'])
})

test('narration keeps its number when a step moves', () => {
  expect(narrationIndex(task({}), 7)).toBe(7)
  expect(narrationIndex(task({ sesAdim: 30 }), 7)).toBe(29)
  expect(narrationUrl(3, 4, true, true)).toBe(
    'packs/zunu-ile-bestecilik/ses/hafta-03/adim-05.yeni.tr.mp3',
  )
  expect(narrationUrl(3, 4, false)).toBeUndefined()
  expect(nextStepIndex(0, 0)).toBe(0)
})

test('rests take their time, and each sound knows its stone', () => {
  const { items, noteOf } = stonesToPitchItems([1, 0, { d: 3, len: 1 }], (d) => 60 + d, 0.25)
  expect(items).toEqual([
    { p: 61, offsetSec: 0, durationSec: 0.45 },
    { p: 63, offsetSec: 1, durationSec: 0.225 },
  ])
  expect(noteOf).toEqual([0, 2])
})

test('the upper home has a row of its own, where the level has one', () => {
  expect(rowForDegree(levelRows('ravelo', 'major'), 8)?.p).toBe(72)
  expect(rowForDegree(levelRows('kutu', 'major'), 8)).toBeUndefined()
})
