import { seededRandom } from '@tuvo/lessons'
import { shuffle } from '../../kit'

const MOST_SHUFFLES = 8
const OTHERS = 2

/** The high twins in an order of their own, where there is more than one order. */
export function dealTwins(degrees: readonly number[], seed: number): number[] {
  const random = seededRandom(seed)
  let high = shuffle(degrees, random)
  for (let tries = 0; tries < MOST_SHUFFLES && degrees.length > 1; tries++) {
    if (high.join() !== degrees.join()) break
    high = shuffle(high, random)
  }
  return high
}

/** The asked stone among two others. */
export function twinOptions(ask: number, degrees: readonly number[], seed: number): number[] {
  const random = seededRandom(seed)
  const others = shuffle(
    degrees.filter((degree) => degree !== ask),
    random,
  )
  return shuffle([ask, ...others.slice(0, OTHERS)], random)
}
