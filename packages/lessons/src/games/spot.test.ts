/*
 * Tests the rules for changing one note of the tune 1 3 5, and then the change itself.
 */
import { expect, it } from 'vitest'
import { applySpotChange } from './spot'
import { testRules } from './testRules'

const kutu = [1, 3, 5]
const spot = (change: object) => ({ kind: 'spot', change })

// A bare 3 counts as length 2, so len 1 is a change and len 2 is not; index 3 lies past the last
// note, at 2.
testRules(
  [
    [spot({ index: 1, len: 1 }), [], [1, 3, 5]],
    [spot({ index: 1 }), ['degree ya da len gerekir'], [1, 3, 5]],
    [spot({ index: 1, len: 1 }), ['spot için play gerekir']],
    [spot({ index: 1, len: 2 }), ['spot change notayı değiştirmiyor'], [1, 3, 5]],
    [spot({ index: 3, len: 1 }), ['spot change.index çalan bir notayı göstermeli'], [1, 3, 5]],
    [spot({ index: 1, degree: 4 }), ['spot change.degree basamakta yok'], [1, 3, 5]],
  ],
  kutu,
)

it('changes one note of a tune and leaves the others as they are written', () => {
  expect(applySpotChange([1, { d: 3, len: 1 }, 5], { index: 0, degree: 2 })).toEqual([
    { d: 2, len: 2 },
    { d: 3, len: 1 },
    5,
  ])
})
