/*
 * Runs composition games through the findings with a fixed set of allowed degrees and compares the
 * messages in order.
 */
import { expect, test } from 'vitest'
import { type Finding, findings } from './findings'

/**
 * The allowed degrees for the rows: 8 is outside, which the duet and ladder rows use.
 */
const satir = [1, 2, 3, 4, 5]
const start = { type: 'start', degree: 1 }
/**
 * Four letters long, so it fits the default four slots but not three.
 */
const rhythm = { type: 'rhythm', pattern: 'llss' }
const dice = {
  kind: 'dice',
  degrees: [1, 2, 3],
  dice: [
    [start, rhythm],
    [start, rhythm],
  ],
}
const pairs = { kind: 'pairs', forms: ['numbers', 'blocks'] }

// In the second duet only 3 remains beside the home note 1. In the last row two ideas share degree
// 1, but length 2 keeps them apart in sound and stones.
test.each<Finding>([
  [{ kind: 'duet', degrees: [1, 3, 5], rounds: 2 }, []],
  [
    { kind: 'duet', degrees: [1, 1, 3], rounds: 2 },
    ['duet degrees tekrarsız olmalı', 'duet degrees endOn dışında en az iki derece içermeli'],
  ],
  [
    {
      kind: 'duet',
      degrees: [1, 3],
      rounds: 3,
      questions: [
        [1, 8],
        [3, 2, 1],
      ],
    },
    [
      'duet derecesi basamakta yok',
      'duet questions sayısı rounds olmalı',
      'duet sorusu ev sesiyle (endOn) bitmemeli: cevap çözülecek bir şey bulsun',
    ],
  ],
  [
    { kind: 'draw', contour: 'arch', degrees: [1, 3, 5], endOn: 4 },
    ['draw endOn degrees içinde olmalı'],
  ],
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
  [{ kind: 'ladder', degrees: [1, 3, 5, 8] }, ['ladder derecesi basamakta yok']],
  [
    { ...pairs, ideas: [[1, 2], [1, 2], [3]] },
    [
      'pairs fikirleri "numbers" biçiminde birbirinden ayırt edilemiyor',
      'pairs fikirleri "blocks" biçiminde birbirinden ayırt edilemiyor',
    ],
  ],
  [{ kind: 'pairs', forms: ['sound', 'stones'], ideas: [[1], [{ d: 1, len: 2 }], [2]] }, []],
])('%j: %j', (game, messages) => {
  // No tune is passed; the third argument sets the level's degrees.
  expect(findings(game, undefined, satir)).toEqual(messages)
})
