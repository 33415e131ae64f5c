import { expect, test } from 'vitest'
import { judgeFormTrain, type WagonId } from './rules'

const cars = (ids: string) => ids.split('') as WagonId[]

test('a plan is met car by car', () => {
  const plan = cars('ABA')
  expect(judgeFormTrain(cars('ABA'), { plan })).toBeUndefined()
  for (const train of ['AB', 'ABAB', 'BAB'])
    expect(judgeFormTrain(cars(train), { plan })).toEqual({ key: 'hintPlan', plan: 'A-B-A' })
})

test.each([
  ['', 'hintEmpty'],
  ['BCA', 'hintFirst'],
  ['AAB', 'hintLast'],
  ['AA', 'hintMin'],
  ['ABABA', 'hintMax'],
  ['AAA', 'hintDistinct'],
  ['ABA', undefined],
])('a train %s breaks %s', (train, key) => {
  const rule = { first: 'A', last: 'A', min: 3, max: 4, distinct: 2 } as const
  expect(judgeFormTrain(cars(train), { rule })?.key).toBe(key)
})
