/*
 * Runs the layers rules on one good and two bad games, then looks for a winning lane.
 */
import { testRules, testWay } from './testRules'

const layers = { kind: 'layers', bass: [1, 5], slots: 3, min: 1 }
const tune = [1, 3, 5]

testRules(
  [
    [layers, [], tune],
    [
      { ...layers, slots: 4, count: 5 },
      [
        'layers: play toplam kare sayısı slots ile tam bölünmeli',
        'layers count slots değerini aşıyor',
      ],
      tune,
    ],
    [
      { kind: 'layers', bass: [1, 4], slots: 2 },
      [
        'layers için en az 2 çalan notalı play gerekir',
        'layers bass derecesi basamakta yok',
        'layers en az bir kural (count, min, startOn, endOn) içermeli',
      ],
      [1, 0],
    ],
  ],
  [1, 3, 5],
)

// With four slots and one stone, startOn 5 leaves only the lane 5, 0, 0, 0. A startOn of 4 is not
// in bass, so no lane can begin with it.
testWay([
  [{ ...layers, slots: 4, startOn: 5, count: 1 }, undefined, { play: [1, 2, 3, 5] }],
  [{ ...layers, slots: 4, startOn: 4 }, 'kazanılamaz', { play: [1, 2, 3, 5] }],
])
