/*
 * Tests when two cards could not be told apart, once as a rule of the definition and once by what
 * a form really shows.
 */
import { testRules, testWay } from './testRules'

const satir = [1, 2, 3, 4, 5]
const pairs = { kind: 'pairs', forms: ['numbers', 'blocks'] }

testRules(
  [
    [
      { ...pairs, ideas: [[1, 2], [1, 2], [3]] },
      [
        'pairs fikirleri "numbers" biçiminde birbirinden ayırt edilemiyor',
        'pairs fikirleri "blocks" biçiminde birbirinden ayırt edilemiyor',
      ],
    ],
    [{ kind: 'pairs', forms: ['sound', 'stones'], ideas: [[1], [{ d: 1, len: 2 }], [2]] }, []],
  ],
  satir,
)

const cards = (form: string, ...ideas: unknown[]) => ({ ...pairs, forms: ['sound', form], ideas })
const long = (len: number) => [{ d: 3, len }]

// The ideas pass the rules, since their degrees or lengths differ. On stones, however, 8 looks
// like 1, and a staff shows lengths 2 and 3 alike, so a trap is reported although the sound
// differs.
testWay([
  [cards('stones', [1], [5], [8]), 'iki kart aynı görünüyor'],
  [cards('staff', long(1), long(2), long(3)), 'iki kart aynı görünüyor'],
])
