import { type MoodBubble, seededRandom } from '@tuvo/lessons'
import { shuffle } from '../../kit'

const PACES = { slow: 3, normal: 2, fast: 1 }
const SHORTEST_SQUARE_SEC = 0.2
const LONGEST_SQUARE_SEC = 0.4

export const bubbleOrder = (count: number, seed: number) =>
  shuffle([...Array(count).keys()], seededRandom(seed))

/** How long a note of the bubble lasts, in seconds. */
export function bubbleNoteSec({ pace }: MoodBubble, stepSec: number): number {
  const squareSec = Math.min(LONGEST_SQUARE_SEC, Math.max(SHORTEST_SQUARE_SEC, stepSec))
  return squareSec * PACES[pace ?? 'normal']
}

/** What may have led the ear astray. */
export function moodHint({ mode, pace, register }: MoodBubble) {
  if (pace === 'fast' && mode === 'minor') return 'hintFast'
  if (pace === 'slow' && mode === 'major') return 'hintSlow'
  const misleads =
    (register === 'high' && mode === 'minor') || (register === 'low' && mode === 'major')
  return misleads ? 'hintRegister' : 'hintListen'
}
