/*
 * Runs games of the gesture family through the whole schema and rule check, then tests the two
 * functions that work out a mirrored tune and a glide route.
 */
import { expect, test } from 'vitest'
import { type GlideGame, glideRoute, mirrorTune } from '.'
import { type Finding, findings } from './findings'

const mirror = { kind: 'mirror', degrees: [1, 3, 5], axis: 3 }

// Four long letters fill eight squares. A rest takes one of the default eight, so the pattern fits
// only once steps is 9.
test.each<Finding>([
  [{ kind: 'paint', startOnOne: true }, []],
  [{ kind: 'paint', rest: false }, ['paint için pattern, count, rest ya da startOnOne gerekir']],
  [{ kind: 'paint', pattern: 'llll', rest: true }, ['paint pattern steps karesine sığmıyor']],
  [{ kind: 'paint', pattern: 'llll', rest: true, steps: 9 }, []],
  [
    { kind: 'paint', pattern: 'lsl', count: 4, steps: 4 },
    ['paint pattern steps karesine sığmıyor', 'paint count pattern uzunluğuyla aynı olmalı'],
  ],
  [
    { kind: 'swell', shape: 'grow', degrees: [1, 3, 5], len: 4 },
    ['swell len yalnız own ile anlamlı'],
  ],
  [{ ...mirror, tune: [1, 3, 5] }, []],
  [{ ...mirror, tune: [3, 3, 3] }, ['mirror tune axis dışında bir nota içermeli']],
  [{ ...mirror, axis: 1, tune: [1, 3, 1] }, ['mirror aynası degrees dışına taşıyor']],
  [
    { kind: 'glide', degrees: [1, 2, 3, 4, 5], task: 'skip', to: 4 },
    ['glide görevi degrees/from/to ile çözülemiyor'],
  ],
  [
    { kind: 'conduct', degrees: [1, 2, 3, 4, 5], task: 'steady', fromLesson: true },
    ['conduct fromLesson yalnız own ile'],
  ],
])('%j: %j', (game, messages) => {
  expect(findings(game)).toEqual(messages)
})

// The stones sort to 1, 3, 5, 6, 8 with the axis 5 in the middle. So 3 becomes 6, one place up,
// and 8 becomes 1, two places down.
test('mirrors by places among the stones', () => {
  expect(mirrorTune({ degrees: [8, 1, 3, 5, 6], axis: 5, tune: [3, 5, 8] })).toEqual([6, 5, 1])
})

// The last two have no route: up from 5 to 1 runs the wrong way, and up to 2 covers only two
// stones.
test.each<[Omit<GlideGame, 'kind'>, number[] | undefined]>([
  [{ degrees: [1, 2, 3, 4, 5], task: 'skip' }, [1, 3, 5]],
  [{ degrees: [1, 3, 5], task: 'upDown' }, [1, 3, 5, 3, 1]],
  [{ degrees: [1, 3, 5], task: 'downUp' }, [5, 3, 1, 3, 5]],
  [{ degrees: [1, 2, 3, 4], task: 'down', from: 4, to: 2 }, [4, 3, 2]],
  [{ degrees: [1, 3, 5], task: 'up', from: 5, to: 1 }, undefined],
  [{ degrees: [1, 2, 3], task: 'up', to: 2 }, undefined],
])('%j leads over %j', (game, route) => {
  expect(glideRoute(game)).toEqual(route)
})
