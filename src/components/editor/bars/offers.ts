import {
  type CatalogScale,
  type CycleId,
  cyclesForLevel,
  FULL_CATALOG,
  type LevelId,
  type Region,
  scalesForLevel,
} from '@tuvo/theory'

/** The cycle shown for a number of steps, also where a file brought another. */
export function cycleOfSteps(steps: number): CycleId {
  return FULL_CATALOG.cycles.find((cycle) => cycle.steps === steps)?.id ?? 'c8'
}

/** The cycles to choose from, with the present one even if the level does not offer it. */
export function cycleChoices(level: LevelId, region: Region, chosen: CycleId): CycleId[] {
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
