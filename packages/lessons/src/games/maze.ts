/*
 * Defines a maze of forks, each with a target idea and one or two distractors. For each fork the
 * check turns the branches into text keys to find two that sound the same, then tests their
 * degrees against the level.
 */
import * as s from '../schema'
import {
  asShown,
  degreesOf,
  type GameNote,
  game,
  gameNote,
  hasRepeats,
  outsideLevel,
  refusePlay,
  toGameNote,
} from './kit'

const idea = s.array(gameNote).min(1).max(3)

/** Branches of a fork with the same key sound the same. */
export function mazeIdeaKey(idea: GameNote[]): string {
  // Bare degrees are brought to the long form first, so 1, 2 and { d: 1, len: 1 }, 2 both give
  // 1:1,2:1.
  return idea
    .map(toGameNote)
    .map(({ d, len }) => `${d}:${len}`)
    .join(',')
}

export const mazeGame = game({
  schema: s.strictObject({
    kind: s.literal('maze'),
    forks: s
      .array(s.strictObject({ target: idea, distractors: s.array(idea).min(1).max(2) }))
      .min(1)
      .max(4),
  }),
  minutes: 3,
  check(game, step) {
    refusePlay(game, step)
    for (const { target, distractors } of game.forks) {
      const branches = [target, ...distractors]
      // Distractors are compared with each other as well as with the target.
      if (hasRepeats(branches.map(mazeIdeaKey)))
        step.report('maze çatalında iki dal aynı fikri taşıyor')
      const degrees = degreesOf(branches.flat())
      if (outsideLevel(degrees, step.allowed))
        step.report('maze fikri basamakta olmayan derece içeriyor')
    }
  },
})

export const mazeWay = asShown
