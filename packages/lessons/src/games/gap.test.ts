/*
 * Checks gap games against the tune of their step, which stands last in each case.
 */
import { testRules } from './testRules'

const gap = (holes: number[], distractors: number[]) => ({ kind: 'gap', holes, distractors })
const tune = [1, 2, 3, 4]

// For [1, 2, 3, 4] hole 1 hides the 2, so distractors 4 and 5 give three candidates.
testRules([
  [gap([1], [4, 5]), [], tune],
  [gap([1], [2]), ['gap için en az 3 notalı play gerekir'], [1, 2]],
  [gap([1], [2]), ['gap holes çalan bir notayı göstermeli'], [1, 0, 3]],
  [
    gap([1], [2]),
    ['gap distractors doğru notayla aynı olamaz', 'gap aday taş sayısı 3-4 olmalı'],
    tune,
  ],
  [gap([0, 1], [3, 4, 5]), ['gap aday taş sayısı 3-4 olmalı'], tune],
])
