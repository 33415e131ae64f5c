import {
  type LineupLevel,
  pickLineupShift,
  pickRandom,
  type Random,
  seededRandom,
} from '@tuvo/lessons'
import { seedForRound, shuffle } from '../../kit'

export type Disguise = NonNullable<LineupLevel['disguise']>

export interface Suspect {
  notes: number[]
  /** 1 is the step's own speed. */
  speed: number
}

export interface Lineup {
  disguise: Disguise
  suspect: Suspect
  candidates: Suspect[]
  /** The place of the one that plays the suspect's tune. */
  answer: number
}

const LENGTH = 5
const SPEEDS = { fast: 1.6, slow: 0.6 }
const MOST_TUNES = 200
const DECOYS = 3
const MOST_DECOYS = 500
/** From here on decoys may lie closer to each other. */
const STRICT_DECOYS = 300

const intervals = (tune: readonly number[]) =>
  tune.slice(1).map((degree, index) => degree - tune[index])

/** One tune is the other, begun on another stone or on the same. */
const hasContourOf = (tune: readonly number[], other: readonly number[]) =>
  intervals(tune).join() === intervals(other).join()

const countDiffering = (tune: readonly number[], other: readonly number[]) =>
  tune.filter((degree, index) => degree !== other[index]).length

function randomTune(pool: readonly number[], length: number, random: Random): number[] {
  for (let tries = 0; tries < MOST_TUNES; tries++) {
    const tune: number[] = []
    while (tune.length < length) {
      const last = tune[tune.length - 1]
      tune.push(
        pickRandom(
          random,
          pool.filter((degree) => degree !== last),
        ),
      )
    }
    if (new Set(tune).size >= 3) return tune
  }
  return pool.slice(0, length)
}

interface DecoyRules {
  make: () => number[]
  isAllowed: (decoy: number[]) => boolean
  /** How many notes a decoy must differ from the right tune in, at least. */
  least: number
}

function collectDecoys(right: readonly number[], { make, isAllowed, least }: DecoyRules) {
  const decoys: number[][] = []
  for (let tries = 0; tries < MOST_DECOYS && decoys.length < DECOYS; tries++) {
    const apart = tries < STRICT_DECOYS ? 2 : 1
    const decoy = make()
    const isNew =
      isAllowed(decoy) &&
      countDiffering(decoy, right) >= Math.min(apart, least) &&
      decoys.every((other) => countDiffering(decoy, other) >= apart)
    if (isNew) decoys.push(decoy)
  }
  return decoys
}

export function buildLineupRound(level: LineupLevel, index: number, seed?: number): Lineup {
  const { degrees, disguise = 'copy', tune, len = LENGTH, tempo = 'fast' } = level
  const random = seededRandom(seedForRound(level.seed, seed, index))
  const length = tune?.length ?? len
  const shift = disguise === 'shift' ? (pickLineupShift(degrees, level.shift) ?? 0) : 0
  const movable = degrees.filter((degree) => degrees.includes(degree + shift))
  const suspect = tune ?? randomTune(movable, length, random)
  const right = suspect.map((degree) => degree + shift)
  const speed = disguise === 'tempo' ? SPEEDS[tempo] : 1

  const fresh = () => randomTune(degrees, length, random)
  const rules: Record<Disguise, DecoyRules> = {
    near: {
      make() {
        const place = Math.floor(random() * length)
        const others = degrees.filter((degree) => degree !== right[place])
        const other = pickRandom(random, others)
        return right.map((degree, at) => (at === place ? other : degree))
      },
      isAllowed: (decoy) => countDiffering(decoy, right) === 1,
      least: 1,
    },
    shift: {
      make: () => [right[0], ...fresh().slice(1)],
      isAllowed: (decoy) => !hasContourOf(decoy, suspect),
      least: 2,
    },
    copy: { make: fresh, isAllowed: (decoy) => !hasContourOf(decoy, suspect), least: 2 },
    tempo: { make: fresh, isAllowed: (decoy) => !hasContourOf(decoy, suspect), least: 2 },
  }
  const tunes = [right, ...collectDecoys(right, rules[disguise])]
  const order = shuffle([...tunes.keys()], random)
  return {
    disguise,
    suspect: { notes: suspect, speed: 1 },
    candidates: order.map((place) => ({ notes: tunes[place], speed })),
    answer: order.indexOf(0),
  }
}
