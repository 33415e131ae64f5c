/*
 * Checks dice whose faces set rules for a tune, and searches for a tune that meets each possible
 * throw. The way expands the dice into throws and solves them one by one, so a single impossible
 * throw spoils the game.
 */
import * as s from '../schema'
import {
  degree,
  EIGHT_LOOKS_LIKE_ONE,
  findList,
  game,
  hasRepeats,
  isWithin,
  lastOf,
  outsideLevel,
  type Trap,
  type Way,
} from './kit'

/** A run of long and short sounds, such as "lss". */
const rhythmLetters = s.pattern(/^[ls]{2,4}$/)

const diceFace = s.discriminatedUnion('type', [
  s.strictObject({ type: s.literal('start'), degree }),
  s.strictObject({ type: s.literal('end'), degree }),
  s.strictObject({ type: s.literal('count'), count: s.int().min(2).max(8) }),
  s.strictObject({ type: s.literal('rhythm'), pattern: rhythmLetters }),
  s.strictObject({ type: s.literal('jump'), count: s.int().min(0).max(3) }),
])

/** One rule for the written tune. */
export type DiceFace = s.infer<typeof diceFace>

export const diceGame = game({
  schema: s.strictObject({
    kind: s.literal('dice'),
    degrees: s.array(degree).min(3).max(8),
    slots: s.int().min(3).max(8).optional(),
    dice: s.array(s.array(diceFace).min(2).max(6)).min(2).max(3),
  }),
  minutes: 3,
  check({ degrees, slots = 4, dice }, { allowed, report }) {
    const faces = dice.flat()
    const faceDegrees = faces.flatMap((face) => ('degree' in face ? [face.degree] : []))
    // Other faces add 0, so this is the longest rhythm, which has to fit the slots.
    const longest = Math.max(...faces.map((face) => ('pattern' in face ? face.pattern.length : 0)))
    if (hasRepeats(degrees)) report('dice degrees tekrarsız olmalı')
    if (outsideLevel([...degrees, ...faceDegrees], allowed)) report('dice derecesi basamakta yok')
    if (!isWithin(faceDegrees, degrees)) report('dice yüzündeki derece degrees içinde olmalı')
    if (slots < longest) report('dice slots ritim kalıbından kısa')
  },
})

/** A tune that keeps what the faces say: its notes, and which of them are long. */
export function diceSolution(faces: DiceFace[], degrees: number[], slots: number) {
  const counts = faces.flatMap((face) => (face.type === 'count' ? [face.count] : []))
  const rhythms = faces.flatMap((face) => (face.type === 'rhythm' ? [face.pattern] : []))
  // The first count face sets the length. If a second one differs, the test on tune length below
  // fails and there is no solution.
  const length = counts[0] ?? slots
  // Notes and lengths are searched apart, since no face ties one to the other. Each rhythm must
  // appear unbroken: "ls" fits into l, l, s, s.
  const lengths = findList(['l', 's'], [length], (letters) =>
    rhythms.every((rhythm) => letters.join('').includes(rhythm)),
  )
  // A jump spans three degrees or more: 2 to 5 counts, 1 to 3 does not.
  const jumpsIn = (tune: number[]) =>
    tune.filter((degree, i) => i > 0 && Math.abs(degree - tune[i - 1]) >= 3).length
  const tune = findList(degrees, [length], (tune) =>
    faces.every((face) => {
      if (face.type === 'start') return tune[0] === face.degree
      if (face.type === 'end') return lastOf(tune) === face.degree
      if (face.type === 'jump') return jumpsIn(tune) === face.count
      return face.type !== 'count' || tune.length === face.count
    }),
  )
  // Undefined when either half is missing, for example count 2 with the rhythm "lls".
  return lengths && tune && { tune, lengths }
}

/** A tune for every throw that the dice can make. */
export const diceWay: Way<typeof diceGame> = ({ degrees, slots = 4, dice }) => {
  // Starts from one empty throw and adds a face per die: two dice of two faces give four throws.
  const throws = dice.reduce<DiceFace[][]>(
    (throws, die) => throws.flatMap((faces) => die.map((face) => [...faces, face])),
    [[]],
  )
  const tunes = throws.map((faces) => diceSolution(faces, degrees, slots))
  return tunes.every(Boolean) ? tunes : undefined
}

/**
 * Applies when 1 is among the degrees and a start or end face shows 8.
 */
export const diceTrap: Trap<typeof diceGame> = ({ degrees, dice }) =>
  degrees.includes(1) &&
  dice.flat().some((face) => 'degree' in face && face.degree === 8) &&
  EIGHT_LOOKS_LIKE_ONE
