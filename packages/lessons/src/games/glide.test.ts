/*
 * Tests the glide rules, the routes and the warning for a route that holds both homes.
 */
import { expect, it } from 'vitest'
import { type GlideGame, glideRoute } from './glide'
import { testRules, testWay } from './testRules'

testRules([
  [
    { kind: 'glide', degrees: [1, 2, 3, 4, 5], task: 'skip', to: 4 },
    ['glide görevi degrees/from/to ile çözülemiyor'],
  ],
])

// A skip over five stones gives 1, 3, 5, and a round trip names its turning stone once. An
// undefined route stands for a task that can't be done.
it.each<[Omit<GlideGame, 'kind'>, number[] | undefined]>([
  [{ degrees: [1, 2, 3, 4, 5], task: 'skip' }, [1, 3, 5]],
  [{ degrees: [1, 3, 5], task: 'upDown' }, [1, 3, 5, 3, 1]],
  [{ degrees: [1, 3, 5], task: 'downUp' }, [5, 3, 1, 3, 5]],
  [{ degrees: [1, 2, 3, 4], task: 'down', from: 4, to: 2 }, [4, 3, 2]],
  [{ degrees: [1, 3, 5], task: 'up', from: 5, to: 1 }, undefined],
  [{ degrees: [1, 2, 3], task: 'up', to: 2 }, undefined],
])('%j leads over %j', (game, route) => {
  expect(glideRoute(game)).toEqual(route)
})

// The route runs from 1 up to 8, and these two look alike to the player.
testWay([[{ kind: 'glide', degrees: [1, 3, 5, 8], task: 'up' }, '8 de 1 diye görünür']])
