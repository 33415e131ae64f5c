import type { TowerGame } from '@tuvo/lessons'
import { expect, test } from 'vitest'
import { judgeTower, toggleTowerPick } from './rules'

test.each([
  [[], 5, [5]],
  [[5], 1, [1, 5]],
  [[1, 5], 1, [5]],
  [[1, 5], 3, [1, 5]],
])('%j with %i tapped is %j', (picked, degree, next) => {
  expect(toggleTowerPick(picked, degree, 2)).toEqual(next)
})

const degrees = [1, 2, 3, 4, 5, 8]
test.each<[Omit<TowerGame, 'kind' | 'degrees'>, number[], string | undefined]>([
  [{ task: 'calm', size: 3, allow: [2, 4] }, [1, 3, 5], undefined],
  [{ task: 'calm', size: 3, allow: [2, 4] }, [1, 2, 5], 'hintCalm'],
  [{ task: 'tense', allow: [1] }, [3, 4], undefined],
  [{ task: 'tense', allow: [1] }, [1, 5], 'hintTense'],
  [{ task: 'home' }, [5, 8], undefined],
  [{ task: 'home', contains: 5 }, [1, 3], 'hintHome'],
  [{ task: 'find', target: [5, 1, 3] }, [1, 3, 5], undefined],
  [{ task: 'find', target: [5, 1, 3] }, [1, 3, 4], 'hintFind'],
  [{ task: 'find', target: [5, 1, 3] }, [1, 4], undefined],
])('%j hears %j: %s', (rules, picked, hint) => {
  expect(judgeTower({ kind: 'tower', degrees, ...rules }, picked)).toBe(hint)
})
