/*
 * Pins which hunt levels the rules refuse and how taps are counted. The table pairs a level with
 * the findings it should bring, and the same tune is accepted or refused depending on its match
 * mode.
 */
import { expect, it } from 'vitest'
import { huntPassed, judgeHuntTaps } from './hunt'
import { testRules } from './testRules'

const hunt = { motif: [1, 3, 2], match: 'exact' }
const MOVED = [1, 3, 2, 8, 8, 3, 5, 4]
/**
 * The motif lies at 0; at 5 come 1, 3 and then 5 instead of 2, which makes a near copy.
 */
const NEAR = [1, 3, 2, 8, 8, 1, 3, 5]
const game = (level: object) => ({ kind: 'hunt', levels: [level] })

testRules([
  [game({ ...hunt, tune: MOVED, match: 'moved' }), []],
  [game({ ...hunt, tune: MOVED }), ['hunt tur 1: exact kipte tunede taşınmış kopya olmaz']],
  [game({ ...hunt, tune: NEAR, match: 'near' }), []],
  [game({ ...hunt, tune: NEAR }), ['hunt tur 1: exact kipte yakın tuzak olmaz (near kipi)']],
  [
    game({ motif: [1, 3, 1], match: 'exact', tune: [1, 3, 1, 3, 1, 5, 5, 5] }),
    ['hunt tur 1: kopyalar ve tuzaklar motif uzunluğundan sık olamaz'],
  ],
])

it('matches taps with the copies they catch', () => {
  const targets = [
    { startMs: 0, endMs: 1200 },
    { startMs: 2400, endMs: 3600 },
  ]
  const judge = (...taps: number[]) =>
    judgeHuntTaps(targets, [{ startMs: 5000, endMs: 6000 }], taps, 300)
  // Taps come unsorted, and the window of 300 stretches the copies to -300..1500 and 2100..3900.
  expect(judge(2200, 1400)).toEqual({ hit: [true, true], hits: 2, falseTaps: 0, trapTaps: 0 })
  // The tap at 200 is false because the one at 100 has already used up the first copy.
  expect(judge(100, 200, 5500)).toEqual({ hit: [true, false], hits: 1, falseTaps: 2, trapTaps: 1 })
  expect(huntPassed(judge(100, 2400, 200))).toBe(true)
  expect(huntPassed(judge(100, 2400, 200, 300))).toBe(false)
  expect(huntPassed(judge(100))).toBe(false)
})
