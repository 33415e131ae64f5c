/** Baskets as the beads after which one ends: their lengths are the differences. */
export function groupsFromCuts(total: number, cuts: readonly number[]): number[] {
  const ends = [...new Set(cuts)].filter((cut) => cut > 0 && cut < total).sort((a, b) => a - b)
  return [...ends, total].map((end, index) => end - (ends[index - 1] ?? 0))
}

export function toggleCut(cuts: readonly number[], bead: number): number[] {
  return cuts.includes(bead) ? cuts.filter((cut) => cut !== bead) : [...cuts, bead]
}

export const beadsOf = (groups: readonly number[]) => groups.reduce((sum, beads) => sum + beads, 0)

export const groupText = (groups: readonly number[], sign = '+') => groups.join(sign)

/** The numbers to choose from when beads were counted. */
export function answerChoices(groups: readonly number[]): number[] {
  return Array.from({ length: Math.max(4, ...groups) }, (_, index) => index + 1)
}
