/*
 * Feeds hand-written timestamps and window sizes into the pure step function, so neither a clock
 * nor a DOM is needed. Each row lists moments and the answer expected after each one, with the
 * state carried from moment to moment.
 */
import { expect, it } from 'vitest'
import { noLayoutMode, stepLayoutMode } from './layoutMode'

const tablet = { w: 1024, h: 700, vw: 1024, vh: 700, portrait: false }
const withKeyboard = { ...tablet, vh: 400 }
/**
 * Differs by 40 pixels, under the 48 that count as a change of the window.
 */
const nearlySame = { ...tablet, h: 660 }
const turned = { w: 700, h: 701, vw: 700, vh: 701, portrait: true }

type Moment = [ms: number, wanted: boolean, sig?: typeof tablet]

/** The answer after each moment. */
function follow(moments: Moment[]): (boolean | undefined)[] {
  let state = noLayoutMode
  return moments.map(([ms, wanted, sig = tablet]) => {
    state = stepLayoutMode(state, wanted, sig, ms)
    return state.mode
  })
}

// In the last row the answer flips at 1260. By 1600 the new wish has held for 300 ms, but only 340
// of the 600 ms of rest have passed; at 1900 it is 640, so it flips back.
it.each<[string, Moment[], boolean[]]>([
  ['takes the first answer at once', [[0, false]], [false]],
  [
    'bears a short doubt',
    [
      [0, true],
      [100, false],
      [250, true],
      [600, true],
    ],
    [true, true, true, true],
  ],
  [
    'changes its mind before it has settled',
    [
      [0, true],
      [10, false],
      [270, false],
    ],
    [true, true, false],
  ],
  [
    'ignores changes of the page itself',
    [
      [0, true],
      [300, true],
      [1000, false],
      [2000, false, nearlySame],
    ],
    [true, true, true, true],
  ],
  [
    'follows the keyboard once the answer has held',
    [
      [0, true],
      [300, true],
      [1000, false, withKeyboard],
      [1260, false, withKeyboard],
    ],
    [true, true, true, false],
  ],
  [
    'follows a turned device, but not at once again',
    [
      [0, true],
      [300, true],
      [1000, false, turned],
      [1260, false, turned],
      [1300, true, tablet],
      [1600, true, tablet],
      [1900, true, tablet],
    ],
    [true, true, true, false, false, false, true],
  ],
])('%s', (_, moments, answers) => expect(follow(moments)).toEqual(answers))
