import type { HoldLevel } from '@tuvo/lessons'
import { expect, test } from 'vitest'
import { holdFault, holdStepMs, isHoldPassed, type Press, scoreHold } from './rules'

const held = (down: number, ms: number): Press => ({ down, up: down + ms })

test.each<[string, HoldLevel['seq'], Press[], string[], number]>([
  [
    'the limits of long and short belong to them',
    ['long', 'short', 'long'],
    [held(-275, 600), held(1000, 425), held(1500, 1600)],
    ['ok', 'ok', 'ok'],
    0,
  ],
  [
    'beyond them',
    ['long', 'short', 'long'],
    [held(0, 599), held(1000, 426), held(1500, 1601)],
    ['tooShort', 'notTap', 'tooLong'],
    0,
  ],
  [
    'a third press near a block is too much, also where the next one is free',
    ['short', 'short'],
    [held(0, 50), held(120, 50), held(240, 100)],
    ['ok', 'missed'],
    1,
  ],
  [
    'a rest is touched, however often',
    ['short', 'rest'],
    [held(0, 100), held(500, 50), held(600, 50)],
    ['ok', 'touched'],
    0,
  ],
  [
    'whoever presses everything twice is right, too',
    ['long', 'short', 'long'],
    [held(0, 40), held(120, 700), held(1000, 40), held(1350, 40), held(1500, 700), held(2300, 40)],
    ['ok', 'ok', 'ok'],
    0,
  ],
  ['between blocks it meets nothing', ['long', 'short'], [held(500, 100)], ['missed', 'missed'], 1],
])('%s', (_, seq, presses, codes, extras) => {
  expect(scoreHold(seq, presses, 500)).toEqual({ codes, extras })
})

test('a press that never ended lasts until the end of the run', () => {
  expect(scoreHold(['short', 'long'], [{ down: 500 }], 500, 1500).codes).toEqual(['missed', 'ok'])
})

test('extras lower the share, and a rest comes first among equal faults', () => {
  const codes = ['ok', 'ok', 'ok', 'ok', 'missed'] as const
  expect(isHoldPassed({ codes: [...codes], extras: 0 }, 0.8)).toBe(true)
  expect(isHoldPassed({ codes: [...codes], extras: 1 }, 0.8)).toBe(false)
  expect(holdFault({ codes: [...codes], extras: 1 })).toBe('rest')
  expect(holdFault({ codes: [...codes], extras: 1 }, false)).toBe('miss')
  expect(holdFault({ codes: [...codes], extras: 0 })).toBe('miss')
})

test('hands need their time', () => {
  expect([0.2, 0.5, 1].map(holdStepMs)).toEqual([350, 500, 800])
})
