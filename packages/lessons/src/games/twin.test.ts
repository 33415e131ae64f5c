import { testRules } from './testRules'

const twin = { kind: 'twin', degrees: [1, 3, 5] }

testRules([
  [{ ...twin, seed: 3, levels: [{ task: 'pair' }, { task: 'which', asks: [3] }] }, []],
  [{ ...twin, task: 'which', asks: [6] }, ['twin asks degrees içinde olmalı']],
  [
    { ...twin, task: 'pair', degrees: [1, 2, 3, 4, 5, 6], asks: [1] },
    ['twin pair en çok 5 kart', 'twin asks yalnız which ile'],
  ],
])
