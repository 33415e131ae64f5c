import { testRules } from './testRules'

const satir = [1, 2, 3, 4, 5]

testRules(
  [
    [
      { kind: 'draw', contour: 'arch', degrees: [1, 3, 5], endOn: 4 },
      ['draw endOn degrees içinde olmalı'],
    ],
  ],
  satir,
)
