import type { GridCheck } from '@tuvo/lessons'
import type { TextKey, TextMessage } from '../../i18n'
import type { RhythmFacts } from './melody'

/** A stone of a small picture: its degree, 0 for any colour. Nothing: an empty square. */
export type PictureStone = { d: number; len: number } | undefined

/** How a child learns of a rule for a written tune. */
interface Rule {
  /** What Zunu says to a tune that misses it. */
  says: TextKey | ((check: GridCheck) => TextMessage)
  /** A little tune that keeps it. */
  shows(check: GridCheck): PictureStone[]
}

/** A rule that looks at the colours of a tune, or at its rhythm. */
interface RuleFor<Tune> extends Rule {
  isMissed(tune: Tune, check: GridCheck): boolean | undefined
}

type Degrees = readonly number[]

/** From this interval on a child calls it a jump. */
const LEAP = 3
/** Colours of the easiest level first. */
const COLOURS = [1, 3, 5, 2, 4, 6, 7]

const stones = (degrees: Degrees): PictureStone[] => degrees.map((d) => ({ d, len: 1 }))
const anyStones = (lens: readonly number[]): PictureStone[] => lens.map((len) => ({ d: 0, len }))

/** Both red stones are the home. */
const asHome = (degree: number | undefined) => (degree === 8 ? 1 : degree)
const lastOf = (list: readonly number[]) => list[list.length - 1]
const isSameList = (a: readonly number[], b: readonly number[]) =>
  a.length === b.length && a.every((entry, i) => entry === b[i])
const intervalsOf = (degrees: Degrees) => degrees.slice(1).map((degree, i) => degree - degrees[i])

/** "Start on red" or "end on number 5": how a melody has to begin or end. */
export function homeOrDegreeMessage(stem: 'start' | 'end', degree: number): TextMessage {
  if (asHome(degree) === 1) return { key: `ek.check.${stem}Home` }
  return { key: `ek.check.${stem}Degree`, values: { d: degree } }
}

/** The two red stones told apart, or a stone by its number. */
function exactMessage(stem: 'end' | 'need', otherKey: TextKey, degree: number): TextMessage {
  if (degree === 8) return { key: `ek.check.${stem}UpperHome` }
  if (degree === 1) return { key: `ek.check.${stem}LowerHome` }
  return { key: otherKey, values: { d: degree } }
}

export interface MotifMoves {
  repeat: number
  up: number
  down: number
}

/** Counts how often the opening motif comes back, at its own height, higher or lower. */
export function countMotifMoves(degrees: Degrees, len: number): MotifMoves {
  const moves: MotifMoves = { repeat: 0, up: 0, down: 0 }
  const notes = degrees.filter((degree) => degree !== 0)
  const opening = intervalsOf(notes.slice(0, len))
  let at = len
  while (at + len <= notes.length) {
    if (isSameList(intervalsOf(notes.slice(at, at + len)), opening)) {
      const rise = notes[at] - notes[0]
      moves[rise === 0 ? 'repeat' : rise > 0 ? 'up' : 'down'] += 1
      at += len
    } else at += 1
  }
  return moves
}

const motifRule = (move: keyof MotifMoves, says: TextKey, shown: Degrees): RuleFor<Degrees> => ({
  isMissed: (degrees, { motif }) =>
    motif && countMotifMoves(degrees, motif.len)[move] < (motif[move] ?? 0),
  says,
  shows: () => stones(shown),
})

function hasEmptyStep({ starts, lens, cycleSteps }: RhythmFacts): boolean {
  return Array.from({ length: cycleSteps }, (_, step) => step).some(
    (step) => !starts.some((start, i) => start <= step && step < start + lens[i]),
  )
}

// Of several broken rules Zunu names the first.

const melodyRules = {
  match: {
    isMissed: (degrees, { match }) => match && !isSameList(degrees, match),
    says: 'ek.check.needMatch',
    shows: ({ match = [] }) => stones(match),
  },
  tiles: {
    isMissed: ({ length }, { tiles = length, minTiles = 0 }) =>
      length === 0 || length !== tiles || length < minTiles,
    says({ tiles, minTiles }) {
      if (tiles) return { key: 'ek.check.needTiles', values: { n: tiles } }
      if (minTiles) return { key: 'ek.check.needMin', values: { n: minTiles } }
      return { key: 'ek.check.needSome' }
    },
    shows: ({ minTiles = 1, tiles = minTiles }) => anyStones(Array(tiles).fill(1)),
  },
  last: {
    isMissed: (degrees, { lastDegree }) =>
      lastDegree !== undefined && asHome(lastOf(degrees)) !== asHome(lastDegree),
    says: ({ lastDegree = 1 }) => homeOrDegreeMessage('end', lastDegree),
    shows: ({ lastDegree = 1 }) => stones([0, 0, lastDegree]),
  },
  notLast: {
    isMissed: (degrees, { lastNot }) =>
      lastNot !== undefined && asHome(lastOf(degrees)) === asHome(lastNot),
    says: 'ek.check.notEndHome',
    shows: () => stones([1, 0, 3]),
  },
  exact: {
    isMissed: (degrees, { lastExact }) => lastExact !== undefined && lastOf(degrees) !== lastExact,
    says: ({ lastExact = 1 }) => exactMessage('end', 'ek.check.endDegree', lastExact),
    shows: ({ lastExact = 1 }) => stones([0, 0, lastExact]),
  },
  uses: {
    isMissed: (degrees, { uses }) => uses !== undefined && !degrees.includes(uses),
    says: ({ uses = 8 }) => exactMessage('need', 'ek.check.needUse', uses),
    shows: ({ uses = 1 }) => stones([0, uses, 0]),
  },
  distinct: {
    isMissed: (degrees, { distinct = 0 }) => new Set(degrees.map(asHome)).size < distinct,
    says: ({ distinct = 2 }) => ({ key: 'ek.check.needDistinct', values: { n: distinct } }),
    shows: ({ distinct }) => stones(COLOURS.slice(0, distinct)),
  },
  leap: {
    isMissed: (degrees, { leap }) =>
      leap && !intervalsOf(degrees).some((step) => Math.abs(step) >= LEAP),
    says: 'ek.check.needLeap',
    shows: () => stones([1, 5]),
  },
  stepwise: {
    isMissed: (degrees, { maxStep = Number.POSITIVE_INFINITY }) =>
      intervalsOf(degrees).some((step) => Math.abs(step) > maxStep),
    says: 'ek.check.needStepwise',
    shows: () => stones([1, 2, 3]),
  },
  motifRepeat: motifRule('repeat', 'mm.check.needRepeat', [1, 3, 2, 1, 3, 2]),
  motifUp: motifRule('up', 'mm.check.needUp', [1, 3, 2, 2, 4, 3]),
  motifDown: motifRule('down', 'mm.check.needDown', [2, 4, 3, 1, 3, 2]),
} satisfies Record<string, RuleFor<Degrees>>

const rhythmRules = {
  lens: {
    isMissed: (facts, { lens }) => lens && !isSameList(facts.lens, lens),
    says: 'ek.check.needRhythm',
    shows: ({ lens = [] }) => anyStones(lens),
  },
  long: {
    isMissed: ({ lens }, { long = 0 }) => lens.filter((len) => len >= 2).length < long,
    says: 'ek.check.needLong',
    shows: ({ long = 1 }) => anyStones(Array(long).fill(2)),
  },
  rest: {
    isMissed: (facts, { rest }) => rest && !hasEmptyStep(facts),
    says: 'ek.check.needRest',
    shows: () => [{ d: 0, len: 1 }, undefined, { d: 0, len: 1 }],
  },
  starts: {
    isMissed: (facts, { starts }) => starts?.some((step) => !facts.starts.includes(step)),
    says: 'ek.check.needStarts',
    shows: ({ starts = [] }) =>
      Array.from({ length: Math.max(...starts) + 1 }, (_, step) =>
        starts.includes(step) ? { d: 0, len: 1 } : undefined,
      ),
  },
  lastLen: {
    isMissed: ({ lens }, { lastLen = 0 }) => (lastOf(lens) ?? 0) < lastLen,
    says: 'ek.check.needLastLong',
    shows: ({ lastLen = 2 }) => anyStones([1, 1, lastLen]),
  },
} satisfies Record<string, RuleFor<RhythmFacts>>

/** Any change at all will do. */
const edit: Rule = { says: 'ek.check.needEdit', shows: () => stones([1, 3]) }

type MelodyRule = keyof typeof melodyRules
type RhythmRule = keyof typeof rhythmRules

/** The rule that a written piece misses. */
export type MissingRule = MelodyRule | RhythmRule | 'edit'

const rules: Record<MissingRule, Rule> = { ...melodyRules, ...rhythmRules, edit }

function firstMissed<Name extends string, Tune>(
  table: Record<Name, RuleFor<Tune>>,
  tune: Tune,
  check: GridCheck,
): Name | undefined {
  return (Object.keys(table) as Name[]).find((name) => table[name].isMissed(tune, check))
}

export const checkMelodyRules = (degrees: Degrees, check: GridCheck) =>
  firstMissed(melodyRules, degrees, check)

export const checkRhythmRules = (facts: RhythmFacts, check: GridCheck) =>
  firstMissed(rhythmRules, facts, check)

export interface CompositionResult {
  ok: boolean
  missing?: MissingRule
}

export function checkComposition(
  degrees: Degrees,
  check: GridCheck,
  facts?: RhythmFacts,
): CompositionResult {
  const missing = checkMelodyRules(degrees, check) ?? (facts && checkRhythmRules(facts, check))
  return missing ? { ok: false, missing } : { ok: true }
}

/** What the mascot says to a piece that misses a rule. */
export function checkMissingMessage(missing: MissingRule, check: GridCheck): TextMessage {
  const { says } = rules[missing]
  return typeof says === 'string' ? { key: says } : says(check)
}

/** A little tune that has what the child's own still misses. */
export const pictureOf = (missing: MissingRule, check: GridCheck) => rules[missing].shows(check)
