import { type AnchorLevel, anchorAccepted, seededRandom } from '@tuvo/lessons'
import { type Slots, shuffle } from '../../kit'

/** The anchors of each kite, in the order in which they lie there. */
export function anchorOptionOrder({ segments }: AnchorLevel, seed: number): number[][] {
  const random = seededRandom(seed)
  return segments.map(({ options }) => shuffle(options, random))
}

/** The first kite whose anchor doesn't fit; −1 when all do. */
export const firstLooseKite = ({ segments }: AnchorLevel, choices: Slots<number>) =>
  segments.findIndex((segment, kite) => {
    const choice = choices[kite]
    return choice === undefined || !anchorAccepted(segment).includes(choice)
  })
