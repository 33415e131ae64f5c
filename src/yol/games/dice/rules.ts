import { type DiceFace, diceSolution, pickRandom, type Random } from '@tuvo/lessons'
import type { GameConfig } from '../../kit'

/** A place of the tune; its degree is missing while it is empty. */
export interface DiceSlot {
  degree?: number
  len: 1 | 2
}

export type FaceStatus = 'ok' | 'no' | 'open'

const JUMP = 3
const DEFAULT_SLOTS = 4
const MOST_ROLLS = 40
/** From this try on a roll may repeat the one before. */
const LAST_NEW_ROLL = 31

const isJump = (from: number, to: number) => Math.abs(to - from) >= JUMP
const lettersOf = (slots: readonly DiceSlot[]) =>
  slots.map(({ len }) => (len === 2 ? 'l' : 's')).join('')

/** Names a face by its rule, such as "start:1". */
export function dieFaceKey(face: DiceFace): string {
  if ('degree' in face) return `${face.type}:${face.degree}`
  return `${face.type}:${'pattern' in face ? face.pattern : face.count}`
}

export function judgeDieFace(face: DiceFace, slots: readonly DiceSlot[]): FaceStatus {
  const degrees = slots.map(({ degree }) => degree)
  const isFull = !degrees.includes(undefined)
  const judge = (isMet: boolean, isOpen = !isFull) => (isMet ? 'ok' : isOpen ? 'open' : 'no')
  switch (face.type) {
    case 'start':
      return judge(degrees[0] === face.degree, degrees[0] === undefined)
    case 'end': {
      const last = degrees[degrees.length - 1]
      return judge(last === face.degree, last === undefined)
    }
    case 'count':
      return judge(slots.length === face.count, false)
    case 'rhythm': {
      const written = isFull ? slots : slots.slice(0, degrees.indexOf(undefined))
      return judge(lettersOf(written).includes(face.pattern))
    }
    case 'jump': {
      const jumps = degrees.filter((to, at) => {
        const from = degrees[at - 1]
        return from !== undefined && to !== undefined && isJump(from, to)
      })
      return judge(isFull && jumps.length === face.count)
    }
  }
}

/**
 * Where the next stone goes after a refusal: to the place that breaks the rule, and never onto the
 * first or last stone if another rule sets it.
 */
export function placeToMend(
  broken: DiceFace,
  roll: readonly DiceFace[],
  count: number,
  selected: number,
): number {
  if (broken.type === 'start') return 0
  if (broken.type === 'end') return count - 1
  const isSet = (place: number) =>
    roll.some(
      ({ type }) => (type === 'start' && place === 0) || (type === 'end' && place === count - 1),
    )
  return broken.type === 'jump' && isSet(selected) && count > 2 ? 1 : selected
}

/** How many notes the roll asks for. */
export function slotCountOf(roll: readonly DiceFace[], defaultCount = DEFAULT_SLOTS): number {
  const count = roll.find((face) => face.type === 'count')
  return count?.count ?? defaultCount
}

/**
 * Whether some tune keeps the rules. Tunes that have come to the same degree with as many jumps are
 * followed as one, so that there are few.
 */
function hasTune(roll: readonly DiceFace[], degrees: readonly number[], length: number): boolean {
  const wanted = (type: 'start' | 'end') =>
    degrees.filter((degree) => roll.every((face) => face.type !== type || face.degree === degree))
  let reached = new Map(wanted('start').map((degree) => [`${degree}:0`, { degree, jumps: 0 }]))
  for (let place = 1; place < length; place++) {
    const next: typeof reached = new Map()
    for (const { degree, jumps } of reached.values())
      for (const to of degrees) {
        const state = { degree: to, jumps: jumps + Number(isJump(degree, to)) }
        next.set(`${to}:${state.jumps}`, state)
      }
    reached = next
  }
  const ends = wanted('end')
  return [...reached.values()].some(
    ({ degree, jumps }) =>
      ends.includes(degree) && roll.every((face) => face.type !== 'jump' || face.count === jumps),
  )
}

function hasLengths(roll: readonly DiceFace[], length: number): boolean {
  const patterns = roll.flatMap((face) => (face.type === 'rhythm' ? [face.pattern] : []))
  return Array.from({ length: 2 ** length }, (_, bits) =>
    bits.toString(2).padStart(length, '0').replace(/0/g, 's').replace(/1/g, 'l'),
  ).some((letters) => patterns.every((pattern) => letters.includes(pattern)))
}

/** Whether some tune of these stones meets all faces. */
export function isDiceRollSolvable(
  roll: readonly DiceFace[],
  degrees: readonly number[],
  defaultCount?: number,
): boolean {
  const length = slotCountOf(roll, defaultCount)
  const isOneLength = roll.every((face) => face.type !== 'count' || face.count === length)
  return isOneLength && hasTune(roll, degrees, length) && hasLengths(roll, length)
}

interface RollOptions {
  /** The roll before: the new one differs from it. */
  previous?: readonly DiceFace[]
  slots?: number
  random?: Random
}

/** Rolls until a tune can meet all the faces. */
export function rollDice(
  dice: readonly (readonly DiceFace[])[],
  degrees: readonly number[],
  { previous = [], slots, random = Math.random }: RollOptions = {},
): DiceFace[] {
  const keyOf = (roll: readonly DiceFace[]) => roll.map(dieFaceKey).join('|')
  const throwAll = () => dice.map((faces) => pickRandom(random, faces))
  let roll = throwAll()
  for (let tries = 1; tries < MOST_ROLLS; tries++) {
    const isNew = tries > LAST_NEW_ROLL || keyOf(roll) !== keyOf(previous)
    if (isNew && isDiceRollSolvable(roll, degrees, slots)) return roll
    roll = throwAll()
  }
  return roll
}

/** A throw with a tune that a child might have written to it. */
export function exampleThrow({ dice, degrees, slots = DEFAULT_SLOTS }: GameConfig<'dice'>) {
  const roll = rollDice(dice, degrees, { slots })
  const hasRhythm = roll.some(({ type }) => type === 'rhythm')
  const { tune = [], lengths = [] } = diceSolution(roll, degrees, slots) ?? {}
  return {
    roll,
    slots: tune.map(
      (degree, at): DiceSlot => ({ degree, len: hasRhythm && lengths[at] === 'l' ? 2 : 1 }),
    ),
  }
}
