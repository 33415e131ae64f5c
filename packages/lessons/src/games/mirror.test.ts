/*
 * Checks the mirror rules and the mirrored tune itself.
 */
import { expect, it } from 'vitest'
import { mirrorTune } from './mirror'
import { testRules } from './testRules'

const mirror = { kind: 'mirror', degrees: [1, 3, 5], axis: 3 }

testRules([
  [{ ...mirror, tune: [1, 3, 5] }, []],
  [{ ...mirror, tune: [3, 3, 3] }, ['mirror tune axis dışında bir nota içermeli']],
  [{ ...mirror, axis: 1, tune: [1, 3, 1] }, ['mirror aynası degrees dışına taşıyor']],
])

// In pitch order the stones are 1, 3, 5, 6, 8 with the axis in the middle, so 3 becomes 6 and 8
// becomes 1.
it('mirrors by places among the stones', () => {
  expect(mirrorTune({ degrees: [8, 1, 3, 5, 6], axis: 5, tune: [3, 5, 8] })).toEqual([6, 5, 1])
})
