import { foldUpperHome, freshPositions, isFreshDegree, type NewcolorLevel } from '@tuvo/lessons'

export interface NewcolorTask {
  level: NewcolorLevel
  old: number[]
  fresh: number[]
}

/** The colours of some stones, each once: the upper home is as red as the home. */
export const colourSet = (degrees: readonly number[]) =>
  [...new Set(degrees.map(foldUpperHome))].sort((a, b) => a - b)

export const sameColour = (a: number, b: number) => foldUpperHome(a) === foldUpperHome(b)

export const judgeOldNew = (degree: number, fresh: number[], answer: 'old' | 'new') =>
  isFreshDegree(degree, fresh) === (answer === 'new')

/** Whether a right "new" still leaves a question: which of the new ones it was. */
export const asksWhich = (fresh: readonly number[], which: boolean) =>
  which && colourSet(fresh).length > 1

/** The place of the one new colour in a tune; −1 when there isn't exactly one. */
export function hiddenFreshIndex(tune: number[], fresh: number[]): number {
  const places = freshPositions(tune, fresh)
  return places.length === 1 ? places[0] : -1
}

interface QuestionState {
  isDone: boolean
  isPlaying: boolean
  isAsking: boolean
  isRight: boolean
}

/** What the screen tells of a question. */
export function phaseOf({ isDone, isPlaying, isAsking, isRight }: QuestionState) {
  if (isDone) return 'done'
  if (isPlaying) return 'hear'
  if (isAsking) return 'ask'
  return isRight ? 'next' : 'idle'
}
