import type { DegreeNote, FORM_WAGON_IDS, GameSpec } from '@tuvo/lessons'

export type WagonId = (typeof FORM_WAGON_IDS)[number]
type FormSpec = Extract<GameSpec, { kind: 'form' }>

export const MAX_TRAIN_CARS = 6

/** The tunes that the child has given the wagons. */
export type Written = Partial<Record<WagonId, readonly number[]>>

/** Tunes that a child might have written: each begins on another stone. */
export function exampleTunes({ wagons, degrees = [1, 3, 5] }: FormSpec): Written {
  const tunes = wagons.flatMap(({ id, write = 0 }, wagon) => {
    const tune = Array.from({ length: write }, (_, i) => degrees[(i + wagon) % degrees.length])
    return write ? [[id, tune]] : []
  })
  return Object.fromEntries(tunes)
}

/** What the train lacks, as the end of its text's name, with what the text needs. */
export type FormHint =
  | { key: 'hintEmpty' }
  | { key: 'hintPlan'; plan: string }
  | { key: 'hintFirst' | 'hintLast'; id: WagonId }
  | { key: 'hintMin' | 'hintMax' | 'hintDistinct'; n: number }
  | { key: 'hintSame' }

/** The first rule that the train breaks; nothing when it is right. */
export function judgeFormTrain(
  train: readonly WagonId[],
  { plan, rule = {} }: Pick<FormSpec, 'plan' | 'rule'>,
  notesOf: (id: WagonId) => readonly DegreeNote[],
): FormHint | undefined {
  if (train.length === 0) return { key: 'hintEmpty' }
  if (plan) {
    const isMet = String(plan) === String(train)
    return isMet ? undefined : { key: 'hintPlan', plan: plan.join('-') }
  }
  const { first, last, min, max, distinct } = rule
  if (first && train[0] !== first) return { key: 'hintFirst', id: first }
  if (last && train[train.length - 1] !== last) return { key: 'hintLast', id: last }
  if (min && train.length < min) return { key: 'hintMin', n: min }
  if (max && train.length > max) return { key: 'hintMax', n: max }
  if (!distinct) return undefined
  const wagons = [...new Set(train)]
  if (wagons.length < distinct) return { key: 'hintDistinct', n: distinct }
  // Wagons with different letters may have the same tune.
  const tunes = new Set(wagons.map((id) => JSON.stringify(notesOf(id))))
  return tunes.size < distinct ? { key: 'hintSame' } : undefined
}

/** One note of a train, with the car that carries it and its place there. */
export interface CarNote extends DegreeNote {
  car: number
  index: number
}

export function joinTrain(
  train: readonly WagonId[],
  notesOf: (id: WagonId) => readonly DegreeNote[],
): CarNote[] {
  return train.flatMap((id, car) => notesOf(id).map((note, index) => ({ ...note, car, index })))
}
