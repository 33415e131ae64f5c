import { mirrorTune } from '@tuvo/lessons'
import { expect, test } from 'vitest'
import { type MirrorAnswer, mirrorVerdict } from './rules'

const tune = [1, 2, 4]
const target = mirrorTune({ degrees: [5, 4, 3, 2, 1], axis: 3, tune })

test.each<[MirrorAnswer, string | undefined]>([
  [[5, 4, undefined], 'incomplete'],
  [[1, 2, 4], 'copy'],
  [[5, 4, 3], 'close'],
  [[5, 3, 3], 'wrong'],
  [[5, 4, 2], undefined],
])('%j is "%s"', (answer, verdict) => {
  expect(mirrorVerdict(answer, target ?? [], tune)).toBe(verdict)
})
