/*
 * Compares the exact messages of the reading games, with a fixed set of allowed degrees.
 */
import { expect, test } from 'vitest'
import { type Finding, findings } from './findings'

/**
 * Passed to findings as the allowed degrees, which is why the 6 and the 8 in the cases are
 * refused.
 */
const satir = [1, 2, 3, 4, 5]
/**
 * With two slots, a count of 2 just fits and a count of 3 is reported.
 */
const medley = { pieces: 2, slots: 2 }

test.each<Finding>([
  [{ kind: 'translate', levels: [{ tune: [1, { d: 3, len: 2 }, 5] }] }, []],
  [
    { kind: 'sightread', levels: [{ tune: [1, 2] }, { tune: [1, { d: 6, len: 2 }] }] },
    [
      'sightread adımında play olmaz (ezgiler levels içindedir)',
      'sightread levels[1] notası basamakta yok',
    ],
    [1],
  ],
  [
    { kind: 'applause', levels: [{}, { tune: [1, 8] }] },
    ['applause levels[1] notası basamakta yok'],
  ],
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
])('%j: %j', (game, messages, play) => {
  expect(findings(game, play, satir)).toEqual(messages)
})
