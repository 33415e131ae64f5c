import { testRules } from './testRules'

const game = (kind: string, level: object) => ({ kind, levels: [level] })

testRules([
  [
    game('swap', {
      melody: [1, 3, 5, 8],
      bass: [
        { d: 1, len: 4 },
        { d: 5, len: 4 },
      ],
    }),
    [],
  ],
  [
    game('swap', {
      melody: [1, 3, 5, 8],
      bass: [
        { d: 1, len: 4 },
        { d: 5, len: 2 },
      ],
    }),
    ['swap tur 1: melody ve bass toplam uzunluğu eşit olmalı'],
  ],
])
