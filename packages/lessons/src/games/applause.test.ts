import { testRules } from './testRules'

const satir = [1, 2, 3, 4, 5]

testRules(
  [
    [
      { kind: 'applause', levels: [{}, { tune: [1, 8] }] },
      ['applause levels[1] notası basamakta yok'],
    ],
  ],
  satir,
)
