import { type TowerGame, towerChoiceOk, towerSize } from '@tuvo/lessons'

export const rising = (degrees: readonly number[]) => [...degrees].sort((a, b) => a - b)

/** Takes a stone out of the tower, or puts it to its place if there is one left. */
export function toggleTowerPick(picked: readonly number[], degree: number, size: number): number[] {
  if (picked.includes(degree)) return picked.filter((other) => other !== degree)
  return picked.length >= size ? [...picked] : rising([...picked, degree])
}

const hints = {
  find: 'hintFind',
  calm: 'hintCalm',
  tense: 'hintTense',
  home: 'hintHome',
} as const

/** What Zunu says to a tower; nothing when it is right, or isn't finished. */
export function judgeTower(game: TowerGame, picked: readonly number[]) {
  const isDue = picked.length >= towerSize(game) && !towerChoiceOk(game, [...picked])
  return isDue ? hints[game.task] : undefined
}

/** Hidden stones are called by letters, from the lowest up. */
export const letterOf = (degrees: readonly number[], degree: number) =>
  String.fromCharCode(65 + rising(degrees).indexOf(degree))
