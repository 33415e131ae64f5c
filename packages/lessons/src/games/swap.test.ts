import { testRules } from './testRules'

const game = (level: object) => ({ kind: 'swap', levels: [level] })

testRules([
  [
    game({
      melody: [1, 3, 5, 8],
      bass: [
        { d: 1, len: 4 },
        { d: 5, len: 4 },
      ],
    }),
    [],
  ],
  [
    game({
      melody: [1, 3, 5, 8],
      bass: [
        { d: 1, len: 4 },
        { d: 5, len: 2 },
      ],
    }),
    ['swap tur 1: melody ve bass toplam uzunluğu eşit olmalı'],
  ],
])
