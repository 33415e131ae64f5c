import { type DiceFace, seededRandom } from '@tuvo/lessons'
import { expect, test } from 'vitest'
import { type DiceSlot, dieFaceKey, isDiceRollSolvable, judgeDieFace, rollDice } from './rules'

const tune = (degrees: (number | undefined)[], lens: (1 | 2)[] = []): DiceSlot[] =>
  degrees.map((degree, at) => ({ degree, len: lens[at] ?? 1 }))

const start = (degree: number): DiceFace => ({ type: 'start', degree })
const end = (degree: number): DiceFace => ({ type: 'end', degree })
const count = (count: number): DiceFace => ({ type: 'count', count })
const jump = (count: number): DiceFace => ({ type: 'jump', count })
const rhythm = (pattern: string): DiceFace => ({ type: 'rhythm', pattern })

test.each([
  [start(1), tune([undefined, 3]), 'open'],
  [start(1), tune([3, undefined]), 'no'],
  [end(8), tune([8, undefined]), 'open'],
  [end(8), tune([8, 1]), 'no'],
  [count(2), tune([undefined, undefined]), 'ok'],
  [count(3), tune([undefined, undefined]), 'no'],
  [jump(2), tune([1, 4, 2, 5, 5, 5]), 'ok'],
  [jump(2), tune([1, 2, 3, 4, 5, 5]), 'no'],
  [jump(0), tune([1, 2, undefined]), 'open'],
  [jump(1), tune([1, 8]), 'ok'],
  [rhythm('ls'), tune([1, 1, 1, undefined], [1, 2, 1, 1]), 'ok'],
  [rhythm('ls'), tune([1, 1, undefined], [1, 2, 1]), 'open'],
  [rhythm('ls'), tune([1, 1, 1], [1, 1, 2]), 'no'],
])('%o: %o is %s', (face, slots, status) => {
  expect(judgeDieFace(face, slots)).toBe(status)
})

test.each([
  [[start(1), end(5), count(4)], true],
  [[count(4), count(5)], false],
  [[start(1), start(3)], false],
  [[rhythm('lsl'), count(2)], false],
  [[rhythm('ll'), rhythm('sss'), count(5)], true],
  [[rhythm('ll'), rhythm('sss'), count(4)], false],
  [[start(1), end(5), jump(0), count(2)], false],
  [[start(1), end(5), jump(0), count(3)], true],
  // None of these stones lie far enough apart, however many notes there are.
  [[start(1), jump(1), count(8)], false],
])('%o can be met: %s', (roll, isSolvable) => {
  const degrees = roll.length === 3 && roll[1].type === 'jump' ? [1, 2, 3] : [1, 3, 5]
  expect(isDiceRollSolvable(roll, degrees)).toBe(isSolvable)
})

test('every roll can be met and differs from the one before', () => {
  const dice = [
    [start(1), start(5), count(4)],
    [end(3), start(3), count(5)],
  ]
  const random = seededRandom(4)
  let previous: DiceFace[] = []
  for (let turn = 0; turn < 50; turn++) {
    const roll = rollDice(dice, [1, 3, 5], { previous, random })
    expect(isDiceRollSolvable(roll, [1, 3, 5])).toBe(true)
    expect(roll.map(dieFaceKey)).not.toEqual(previous.map(dieFaceKey))
    previous = roll
  }
})
