import type { MapBlock } from '@tuvo/lessons'
import type { LabelShape } from '@tuvo/ui/drawing/games'

export const MAP_LABELS: { letter: string; shape: LabelShape; degree: number }[] = [
  { letter: 'A', shape: 'circle', degree: 1 },
  { letter: 'B', shape: 'square', degree: 3 },
  { letter: 'C', shape: 'triangle', degree: 5 },
  { letter: 'D', shape: 'diamond', degree: 6 },
]

export interface ChangeTaps {
  /** Changes that nobody tapped. */
  missed: number
  /** Taps at which nothing changed. */
  extras: number
}

/** Each change takes the first free tap near it; a little before it counts less than after it. */
export function matchChangeTaps(
  tapsMs: readonly number[],
  changesMs: readonly number[],
  windowMs: number,
): ChangeTaps {
  const free = [...tapsMs].sort((a, b) => a - b)
  let missed = 0
  for (const change of [...changesMs].sort((a, b) => a - b)) {
    const found = free.findIndex((tap) => tap >= change - windowMs / 3 && tap <= change + windowMs)
    if (found < 0) missed += 1
    else free.splice(found, 1)
  }
  return { missed, extras: free.length }
}

export type MapHint = 'hintSame' | 'hintDiff'

/** The same music has the same letter, other music another; nothing when that is so. */
export function mapLabelHint(
  blocks: readonly MapBlock[],
  letters: readonly string[],
): MapHint | undefined {
  const pairs = blocks.flatMap((block, a) =>
    blocks.slice(a + 1).map((other, index) => ({
      isSameMusic: block.id === other.id,
      hasSameLetter: letters[a] === letters[a + 1 + index],
    })),
  )
  if (pairs.some(({ isSameMusic, hasSameLetter }) => isSameMusic && !hasSameLetter))
    return 'hintSame'
  return pairs.some(({ isSameMusic, hasSameLetter }) => !isSameMusic && hasSameLetter)
    ? 'hintDiff'
    : undefined
}
