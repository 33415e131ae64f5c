/*
 * Checks that a mode tune must hold 3, 6 or 7, and which fields go with which task.
 */
import { testRules } from './testRules'

const tune = [1, 3, 5]

// In the last game the play beside levels is reported first, then each round under its own number.
testRules(
  [
    [{ kind: 'mode', task: 'ear' }, [], tune],
    [
      { kind: 'mode', task: 'ear' },
      ['mode ezgisi 3, 6 ya da 7. dereceyi içermeli (yoksa iki ses aynı)'],
      [1, 5, 1],
    ],
    [{ kind: 'mode', task: 'ear', write: 4 }, ['mode write yalnız task "turn" ile']],
    [
      {
        kind: 'mode',
        task: 'turn',
        levels: [
          { tune, pace: 'slow' },
          { tune: [1, 5, 1], own: true },
        ],
      },
      [
        'turlu mode adımında play ya da write olmaz',
        'mode tur 1: pace ve apart yalnız ear ile',
        'mode tur 2: ezgi 3, 6 ya da 7 içermeli',
      ],
      tune,
    ],
  ],
  [1, 3, 5],
)
