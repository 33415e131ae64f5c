/*
 * Tests the carpet game, whose four places are filled by repeating a small cell.
 */
import { testRules, testWay } from './testRules'

const carpet = { kind: 'pattern', degrees: [1, 3, 5], cols: 4, rows: 1 }
const fill = { ...carpet, task: 'fill', cell: [1, 3], gaps: [0] }
const design = { ...carpet, task: 'design', len: 2 }
const tune = [1, 3, 5, 3]

// With cell 1 3 the gap at place 0 leaves places 1 to 3, which show both stones. Gaps 0 and 2 hide
// each place that holds the first stone. A cell of three would need six places to appear twice.
testRules([
  [fill, []],
  [fill, ['pattern fill adımında play olmaz'], tune],
  [
    { ...fill, gaps: [0, 2] },
    ['pattern gaps: hücrenin her taşı halıda en az bir kez görünür kalmalı'],
  ],
  [
    { ...fill, cell: [1, 3, 5], gaps: [3], unit: 2 },
    [
      'pattern halı hücrenin en az iki katı olmalı',
      'pattern fill adımında len, startOn, noRepeat, unit olmaz',
    ],
  ],
  [design, [], tune],
  [
    { ...design, len: 3, startOn: 4 },
    [
      'pattern startOn degrees içinde olmalı',
      'pattern halı len değerinin en az iki katı olmalı',
      'pattern design için en az 2 çalan notalı play gerekir',
    ],
  ],
])

const narrow = { ...carpet, task: 'design', degrees: [1, 3], cols: 6, noRepeat: true }

// Two degrees can alternate in a cell of 2. In a repeated cell of 3 two equal stones must meet
// somewhere, so noRepeat cannot be kept, although the level breaks no other rule.
testWay([
  [{ ...narrow, len: 2 }, undefined, { play: tune }],
  [{ ...narrow, len: 3 }, 'kazanılamaz', { play: tune }],
])
