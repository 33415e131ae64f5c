import * as s from '../schema'
import {
  byPitch,
  degree,
  type GameStep,
  game,
  hasRepeats,
  isWithin,
  lowDegree,
  outsideLevel,
  refusePlay,
  type Way,
} from './kit'

const schema = s.strictObject({
  kind: s.literal('tower'),
  task: s.enum(['find', 'calm', 'tense', 'home']),
  degrees: s.array(degree).min(3).max(8),
  size: s.enum([2, 3]).optional(),
  target: s.array(degree).min(2).max(3).optional(),
  allow: s.array(s.int().min(1).max(7)).min(1).max(7).optional(),
  contains: lowDegree.optional(),
})
export type TowerGame = s.infer<typeof schema>

/** How many stones the chord has. */
export function towerSize(game: TowerGame): number {
  return game.size ?? game.target?.length ?? 2
}

function chordIntervals(chord: number[]): number[] {
  return byPitch(chord).flatMap((low, i, stones) => stones.slice(i + 1).map((high) => high - low))
}

export function towerChoiceOk(game: TowerGame, choice: number[]): boolean {
  const { allow = [], target = [], contains = 1 } = game
  if (choice.length !== towerSize(game) || hasRepeats(choice)) return false
  switch (game.task) {
    case 'find':
      return byPitch(choice).join() === byPitch(target).join()
    case 'calm':
      return isWithin(chordIntervals(choice), allow)
    case 'tense':
      return chordIntervals(choice).some((interval) => allow.includes(interval))
    case 'home':
      return choice.includes(contains) || (contains === 1 && choice.includes(8))
  }
}

/** Every choice of so many entries, in the list's order. */
function combinationsOf<Entry>(list: Entry[], count: number): Entry[][] {
  if (count === 0) return [[]]
  return list.flatMap((first, i) =>
    combinationsOf(list.slice(i + 1), count - 1).map((rest) => [first, ...rest]),
  )
}

/** A chord that wins the game; nothing when the stones have none. */
export function towerSolution(game: TowerGame): number[] | undefined {
  return combinationsOf(game.degrees, towerSize(game)).find((choice) => towerChoiceOk(game, choice))
}

function check(game: TowerGame, step: GameStep) {
  const { task, degrees, size, target, allow, contains } = game
  const { allowed, report } = step
  const needsAllow = task === 'calm' || task === 'tense'
  if (hasRepeats(degrees)) report('tower degrees tekrarsız olmalı')
  if (outsideLevel([...degrees, contains], allowed)) report('tower derecesi basamakta yok')
  if (task !== 'find') {
    if (target) report('tower target yalnız find ile')
  } else if (!target) report('tower find için target gerekir')
  else if (hasRepeats(target) || !isWithin(target, degrees))
    report('tower target degrees içinden, tekrarsız olmalı')
  else if (size && size !== target.length) report('tower size target uzunluğuyla aynı olmalı')
  if (Boolean(allow) !== needsAllow)
    report('tower allow yalnız calm ve tense için (ve onlar için zorunlu)')
  if (contains && task !== 'home') report('tower contains yalnız home ile')
  if (task === 'home' && !degrees.includes(contains ?? 1))
    report('tower home: contains degrees içinde olmalı')
  if (towerSize(game) > degrees.length) report('tower size degrees sayısını aşıyor')
  else if (!towerSolution(game)) report('tower kuralı degrees ile sağlanamıyor')
  refusePlay(game, step)
}

export const towerGame = game({ schema, minutes: 2.5, check })

export const towerWay: Way<typeof towerGame> = towerSolution
