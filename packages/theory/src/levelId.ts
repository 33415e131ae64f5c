export const LEVEL_IDS = ['kutu', 'satir', 'ravelo', 'kopru', 'tamkoma', 'yazar'] as const
export type LevelId = (typeof LEVEL_IDS)[number]

/** The levels in which ear games and dictations are played. */
export const MAIN_LEVELS = ['kutu', 'satir', 'ravelo', 'kopru'] as const
export type MainLevel = (typeof MAIN_LEVELS)[number]

export function isMainLevel(level: LevelId): level is MainLevel {
  return MAIN_LEVELS.some((each) => each === level)
}
