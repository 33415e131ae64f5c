import { testRules } from './testRules'

const tune = [1, 2, 3, 4]

testRules([
  [{ kind: 'tempo', task: 'which', bpms: [100, 125] }, []],
  [
    { kind: 'tempo', task: 'which', bpms: [120, 100] },
    ['tempo which hızları en az 1,25 kat farklı olmalı'],
  ],
  [
    { kind: 'tempo', task: 'match' },
    ['tempo adımında play olmaz', 'tempo match için bpm gerekir'],
    tune,
  ],
])
