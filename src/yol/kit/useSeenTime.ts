import { REDUCED_MOTION, useMediaQuery } from '../../platform'

const LEAD_MS = 250
const SPARE_MS = 75

/**
 * Moving stones are seen coming. With reduced motion they only light up, and a finger follows a
 * light after 150 to 400 ms. There the lights come earlier, and a touch may be less exact.
 */
export function useSeenTime(windowMs: number) {
  const isStill = useMediaQuery(REDUCED_MOTION)
  return isStill ? { leadMs: LEAD_MS, windowMs: windowMs + SPARE_MS } : { leadMs: 0, windowMs }
}
