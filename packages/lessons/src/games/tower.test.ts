import { expect, it } from 'vitest'
import { testRules } from './testRules'
import { type TowerGame, towerChoiceOk } from './tower'

const tower = { kind: 'tower', task: 'find', degrees: [1, 3, 5], target: [1, 3] }
const calm = { kind: 'tower', task: 'calm', degrees: [1, 2, 3], allow: [2] }

testRules([
  [tower, []],
  [
    { ...tower, size: 3 },
    ['tower size target uzunluğuyla aynı olmalı', 'tower kuralı degrees ile sağlanamıyor'],
  ],
  [calm, []],
  [{ ...calm, allow: [3, 4] }, ['tower kuralı degrees ile sağlanamıyor']],
  [
    { kind: 'tower', task: 'home', degrees: [2, 3, 8] },
    ['tower home: contains degrees içinde olmalı'],
  ],
])

it('judges a chord by its task and its size', () => {
  const tense: TowerGame = { kind: 'tower', task: 'tense', degrees: [1, 2, 3, 5], allow: [1] }
  expect(towerChoiceOk({ ...tense, size: 3 }, [1, 2, 5])).toBe(true)
  expect(towerChoiceOk({ ...tense, size: 3 }, [1, 3, 5])).toBe(false)
  expect(towerChoiceOk(tense, [1, 2, 5])).toBe(false)
  const home: TowerGame = { kind: 'tower', task: 'home', degrees: [2, 3, 8] }
  expect(towerChoiceOk(home, [2, 8])).toBe(true)
})
