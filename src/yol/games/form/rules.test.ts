import { expect, test } from 'vitest'
import { judgeFormTrain, type WagonId } from './rules'

const notesOf = (id: WagonId) => [{ d: id === 'B' ? 5 : 1, len: 2 }]
const cars = (ids: string) => ids.split('') as WagonId[]

test('a plan is met car by car', () => {
  const plan = cars('ABA')
  expect(judgeFormTrain(cars('ABA'), { plan }, notesOf)).toBeUndefined()
  for (const train of ['AB', 'ABAB', 'BAB'])
    expect(judgeFormTrain(cars(train), { plan }, notesOf)).toEqual({
      key: 'hintPlan',
      plan: 'A-B-A',
    })
})

test.each([
  ['', 'hintEmpty'],
  ['BCA', 'hintFirst'],
  ['AAB', 'hintLast'],
  ['AA', 'hintMin'],
  ['ABABA', 'hintMax'],
  ['AAA', 'hintDistinct'],
  ['ACA', 'hintSame'],
  ['ABA', undefined],
])('a train %s breaks %s', (train, key) => {
  const rule = { first: 'A', last: 'A', min: 3, max: 4, distinct: 2 } as const
  expect(judgeFormTrain(cars(train), { rule }, notesOf)?.key).toBe(key)
})
