import { testRules } from './testRules'

testRules(
  [
    [
      { kind: 'beat', rows: ['kick', 'kick'], count: { row: 'shaker', n: 2 } },
      ['beat count.row rows içinde olmalı', 'beat rows tekrarsız olmalı'],
    ],
  ],
  [1, 3, 5],
)
