import { expect, it } from 'vitest'
import type { WagonKind } from './kit/wagons'
import { testRules } from './testRules'
import { type TrainLevel, trainStatus } from './train'

testRules([
  [
    { kind: 'train', levels: [{ track: 5, supply: { long: 0, short: 2, rest: 0 } }] },
    ['train turu 1: train kuralları bu rayda sağlanamaz'],
  ],
  [
    { kind: 'train', levels: [{ track: 5, match: ['long', 'long'] }] },
    [
      'train turu 1: train match ray uzunluğuna eşit olmalı',
      'train turu 1: train kuralları bu rayda sağlanamaz',
    ],
  ],
])

it('tells what a train still lacks', () => {
  const level: TrainLevel = { track: 4, first: 'short', rest: true }
  const status = (...train: WagonKind[]) => trainStatus(level, train)
  expect(status('long')).toEqual({ status: 'open', free: 2 })
  expect(status('long', 'long', 'short')).toEqual({ status: 'no', why: 'over' })
  expect(status('long', 'short', 'rest')).toEqual({ status: 'no', why: 'first' })
  expect(status('short', 'short', 'long')).toEqual({ status: 'no', why: 'rest' })
  expect(status('short', 'rest', 'long')).toEqual({ status: 'ok' })
})
