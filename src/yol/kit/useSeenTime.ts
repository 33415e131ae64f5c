import { REDUCED_MOTION, useMediaQuery } from '../../platform'

const LEAD_MS = 250
const SPARE_MS = 75

/**
 * What falls or runs along is seen coming. Where nothing may move it only lights up, and a finger
 * follows a light by 150 to 400 ms: there all lights come that much before their time, and a touch may
 * lie farther off.
 */
export function useSeenTime(windowMs: number) {
  const isStill = useMediaQuery(REDUCED_MOTION)
  return isStill ? { leadMs: LEAD_MS, windowMs: windowMs + SPARE_MS } : { leadMs: 0, windowMs }
}
