import { testRules } from './testRules'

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
