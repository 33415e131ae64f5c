import { expect, test } from 'vitest'
import { type Finding, findings } from './findings'

const gap = (holes: number[], distractors: number[]) => ({ kind: 'gap', holes, distractors })
const tune = [1, 2, 3, 4]

test.each<Finding>([
  [{ kind: 'rain' }, [], [1, 3, 5, 3]],
  [{ kind: 'rain' }, ['rain için en az 4 çalan notalı play gerekir'], [1, 3, 0, 5]],
  [gap([1], [4, 5]), [], tune],
  [gap([1], [2]), ['gap için en az 3 notalı play gerekir'], [1, 2]],
  [gap([1], [2]), ['gap holes çalan bir notayı göstermeli'], [1, 0, 3]],
  [
    gap([1], [2]),
    ['gap distractors doğru notayla aynı olamaz', 'gap aday taş sayısı 3-4 olmalı'],
    tune,
  ],
  [gap([0, 1], [3, 4, 5]), ['gap aday taş sayısı 3-4 olmalı'], tune],
  [
    { kind: 'maze', forks: [{ target: [1, 2], distractors: [[{ d: 1, len: 1 }, 2]] }] },
    ['maze çatalında iki dal aynı fikri taşıyor'],
  ],
  [
    { kind: 'freeze', pattern: [1, 1, 1, 1, 1, 1] },
    ['freeze pattern en az 2 vuruş ve 1 sus içermeli'],
  ],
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
])('%j: %j', (game, messages, play) => {
  expect(findings(game, play)).toEqual(messages)
})
