import {
  type CatalogScale,
  type CycleId,
  cyclesForLevel,
  type LevelId,
  type Region,
  scalesForLevel,
} from '@tuvo/theory'

const cyclesBySteps = new Map<number, CycleId>([
  [5, 'c5'],
  [6, 'c6'],
  [7, 'c7'],
  [8, 'c8'],
  [9, 'c9'],
  [12, 'c12'],
  [16, 'c16'],
])

/** The cycle shown for a number of steps, also where a file brought another. */
export function cycleOfSteps(steps: number): CycleId {
  return cyclesBySteps.get(steps) ?? 'c8'
}

/** The cycles to choose from, with the present one even if the level does not offer it. */
export function cycleChoices(level: LevelId, region: Region, chosen: string): string[] {
  const offered = cyclesForLevel(level, region).map(({ id }) => id)
  return offered.includes(chosen) ? offered : [...offered, chosen]
}

/** The scales to choose from, with the present one even if the level does not offer it. */
export function scaleChoices(level: LevelId, region: Region, chosen: string): CatalogScale[] {
  const offered = scalesForLevel(level, region)
  if (offered.some(({ id }) => id === chosen)) return offered
  const everyScale = [...scalesForLevel('yazar', 'tr'), ...scalesForLevel('yazar', 'intl')]
  const present = everyScale.find(({ id }) => id === chosen)
  return present ? [...offered, present] : offered
}
