/*
 * Checks the count rule of medley and whether its tunes can be joined. A k of 3 exceeds the two
 * slots, so only the third level, counted from zero as levels[2], is reported.
 */
import { testRules, testWay } from './testRules'

const satir = [1, 2, 3, 4, 5]
const medley = { pieces: 2, slots: 2 }

testRules(
  [
    [
      {
        kind: 'medley',
        levels: [
          { ...medley, rule: { type: 'count', k: 2 } },
          { ...medley, rule: { type: 'home' } },
          { ...medley, rule: { type: 'count', k: 3 } },
        ],
      },
      ["medley levels[2]: count k, slots'tan büyük olamaz"],
    ],
  ],
  satir,
)

// It needs the degrees of the ready-made tunes.
const short = { kind: 'medley', levels: [{ pieces: 2, slots: 1, rule: { type: 'home' } }] }
testWay([[short], [short, 'kazanılamaz', { level: 'kutu' }]])
