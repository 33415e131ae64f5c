/*
 * Tests the pads a tune may use and the goal it can reach.
 */
import { testRules, testWay } from './testRules'

const satir = [1, 2, 3, 4, 5]

testRules(
  [
    [
      { kind: 'applause', levels: [{}, { tune: [1, 8] }] },
      ['applause levels[1] notası basamakta yok'],
    ],
  ],
  satir,
)

/**
 * Two notes reach 2 of 3 points, enough for 0.6 but not for the default 0.7.
 */
const encore = { tune: [1, 3], steady: true }

testWay([
  [{ kind: 'applause', levels: [{ ...encore, goal: 0.6 }] }],
  [{ kind: 'applause', levels: [encore] }, 'kazanılamaz'],
])
