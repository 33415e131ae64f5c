type LevelOf<Game> = Game extends { levels?: (infer Level)[] }
  ? Omit<Game, 'levels'> & Level
  : never

/** The levels a game plays: each takes the fields it lacks from the game, which may be its only one. */
export function expandLevels<Game extends { levels?: object[] }>(game: Game): LevelOf<Game>[] {
  const { levels, ...shared } = game
  const ownFields = levels?.length ? levels : [{}]
  return ownFields.map((own) => ({ ...shared, ...own }) as LevelOf<Game>)
}
