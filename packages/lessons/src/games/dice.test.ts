/*
 * Tests the dice rules and whether the possible throws can be solved.
 */
import { testRules, testWay } from './testRules'

const satir = [1, 2, 3, 4, 5]
const start = { type: 'start', degree: 1 }
const rhythm = { type: 'rhythm', pattern: 'llss' }
const dice = {
  kind: 'dice',
  degrees: [1, 2, 3],
  dice: [
    [start, rhythm],
    [start, rhythm],
  ],
}

testRules(
  [
    [dice, []],
    [{ ...dice, slots: 3 }, ['dice slots ritim kalıbından kısa']],
    [
      {
        ...dice,
        dice: [
          [start, { type: 'end', degree: 5 }],
          [start, { type: 'jump', count: 0 }],
        ],
      },
      ['dice yüzündeki derece degrees içinde olmalı'],
    ],
  ],
  satir,
)

const twice = (face: object) => [face, face]
/**
 * The tune starts on 1 and ends on 5. Reaching 5 from 1 or 2 spans at least three degrees, so one
 * jump works and zero cannot.
 */
const withJumps = (count: number) => ({
  ...dice,
  degrees: [1, 2, 5],
  dice: [twice(start), twice({ type: 'end', degree: 5 }), twice({ type: 'jump', count })],
})

testWay([[withJumps(1)], [withJumps(0), 'kazanılamaz']])
