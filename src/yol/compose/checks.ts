import type { GridCheck } from '@tuvo/lessons'
import type { RhythmFacts } from './melody'

type MelodyRule =
  | 'match'
  | 'tiles'
  | 'last'
  | 'notLast'
  | 'exact'
  | 'uses'
  | 'distinct'
  | 'leap'
  | 'stepwise'
  | 'motifRepeat'
  | 'motifUp'
  | 'motifDown'
type RhythmRule = 'lens' | 'long' | 'rest' | 'starts' | 'lastLen'

/** The rule that a written piece misses; "edit" asks for any change at all. */
export type MissingRule = MelodyRule | RhythmRule | 'edit'

export interface CompositionResult {
  ok: boolean
  missing?: MissingRule
}

/** From this interval on a child calls it a jump. */
const LEAP = 3

/** Both red stones are the home. */
const asHome = (degree: number) => (degree === 8 ? 1 : degree)

const isSameList = (a: readonly number[], b: readonly number[]) =>
  a.length === b.length && a.every((entry, i) => entry === b[i])

const intervalsOf = (degrees: readonly number[]) =>
  degrees.slice(1).map((degree, i) => degree - degrees[i])

export interface MotifMoves {
  repeat: number
  up: number
  down: number
}

/** Counts how often the opening motif comes back, at its own height, higher or lower. */
export function countMotifMoves(degrees: readonly number[], len: number): MotifMoves {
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

function missingMotif(
  degrees: readonly number[],
  { motif }: GridCheck,
): 'motifRepeat' | 'motifUp' | 'motifDown' | undefined {
  if (!motif) return undefined
  const moves = countMotifMoves(degrees, motif.len)
  if (moves.repeat < (motif.repeat ?? 0)) return 'motifRepeat'
  if (moves.up < (motif.up ?? 0)) return 'motifUp'
  return moves.down < (motif.down ?? 0) ? 'motifDown' : undefined
}

/** The first melody rule that fails. Their order decides what the mascot says. */
export function checkMelodyRules(
  degrees: readonly number[],
  check: GridCheck,
): MelodyRule | undefined {
  const { match, tiles, minTiles, lastDegree, lastNot, lastExact, uses, distinct, maxStep } = check
  const count = degrees.length
  const last = degrees[count - 1]
  const steps = intervalsOf(degrees).map(Math.abs)
  if (match && !isSameList(degrees, match)) return 'match'
  if (count === 0 || count !== (tiles ?? count) || count < (minTiles ?? 0)) return 'tiles'
  if (lastDegree && asHome(last) !== asHome(lastDegree)) return 'last'
  if (lastNot && asHome(last) === asHome(lastNot)) return 'notLast'
  if (lastExact && last !== lastExact) return 'exact'
  if (uses && !degrees.includes(uses)) return 'uses'
  if (distinct && new Set(degrees.map(asHome)).size < distinct) return 'distinct'
  if (check.leap && !steps.some((step) => step >= LEAP)) return 'leap'
  if (maxStep && steps.some((step) => step > maxStep)) return 'stepwise'
  return missingMotif(degrees, check)
}

function hasEmptyStep({ starts, lens, cycleSteps }: RhythmFacts): boolean {
  return Array.from({ length: cycleSteps }, (_, step) => step).some(
    (step) => !starts.some((start, i) => start <= step && step < start + lens[i]),
  )
}

export function checkRhythmRules(facts: RhythmFacts, check: GridCheck): RhythmRule | undefined {
  const { starts, lens } = facts
  const longNotes = lens.filter((len) => len >= 2).length
  if (check.lens && !isSameList(lens, check.lens)) return 'lens'
  if (longNotes < (check.long ?? 0)) return 'long'
  if (check.rest && !hasEmptyStep(facts)) return 'rest'
  if (check.starts?.some((step) => !starts.includes(step))) return 'starts'
  return (lens[lens.length - 1] ?? 0) < (check.lastLen ?? 0) ? 'lastLen' : undefined
}

export function checkComposition(
  degrees: readonly number[],
  check: GridCheck,
  facts?: RhythmFacts,
): CompositionResult {
  const missing = checkMelodyRules(degrees, check) ?? (facts && checkRhythmRules(facts, check))
  return missing ? { ok: false, missing } : { ok: true }
}
