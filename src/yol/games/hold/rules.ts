import { type HoldLevel, WAGON_LENGTHS } from '@tuvo/lessons'

type Block = HoldLevel['seq'][number]

/** When the pad went down, and up again, in milliseconds from the beginning of the run. */
export interface Press {
  down: number
  /** Nothing while it is held. */
  up?: number
}

export type HoldCode = 'ok' | 'touched' | 'missed' | 'notTap' | 'tooShort' | 'tooLong'
export type HoldFault = 'rest' | 'long' | 'short' | 'miss'

export interface HoldScore {
  codes: HoldCode[]
  /** Presses that met nothing. */
  extras: number
}

const FASTEST_MS = 350
const SLOWEST_MS = 800
const LEAST_WINDOW_MS = 260
const WINDOW_STEPS = 0.55
const TAP_STEPS = 0.85
/** A press that follows sooner than this is the second half of a double tap. */
const DOUBLE_GAP_MS = 400
/** How many steps a long block may be held. */
export const LONG_STEPS = { least: 1.2, most: 3.2 }

/** The length of a step. A child's hand can't follow every tempo that a week may have. */
export const holdStepMs = (stepSec: number) =>
  Math.min(SLOWEST_MS, Math.max(FASTEST_MS, Math.round(stepSec * 1000)))

export const holdWindowMs = (stepMs: number) =>
  Math.max(LEAST_WINDOW_MS, Math.round(WINDOW_STEPS * stepMs))

/** When each block begins. */
export function holdStarts(seq: readonly Block[], stepMs: number): number[] {
  let at = 0
  return seq.map((block) => {
    const start = at
    at += WAGON_LENGTHS[block] * stepMs
    return start
  })
}

const isHeld = ({ down, up = Number.POSITIVE_INFINITY }: Press, stepMs: number) =>
  up - down > (TAP_STEPS * stepMs) / 2

/**
 * Counts each double tap as one press, for a child who touches everything twice. If the second is
 * held, the press lasts until its end.
 */
function withoutDoubles(presses: readonly Press[], stepMs: number): Press[] {
  const joined: Press[] = []
  let isSingle = false
  for (const press of presses) {
    const before = joined[joined.length - 1]
    isSingle = !(isSingle && press.down - (before.up ?? press.down) < DOUBLE_GAP_MS)
    if (isSingle) joined.push({ ...press })
    else if (isHeld(press, stepMs)) before.up = press.up
  }
  return joined
}

/** The block whose start is nearest; of two equally near ones the earlier. */
function nearestStart(starts: readonly number[], ms: number, windowMs: number): number {
  const distances = starts.map((start) => Math.abs(start - ms))
  const shortest = Math.min(...distances)
  return shortest <= windowMs ? distances.indexOf(shortest) : -1
}

function codeOf(block: Block, press: Press | undefined, endMs: number, stepMs: number): HoldCode {
  if (block === 'rest') return press ? 'touched' : 'ok'
  if (!press) return 'missed'
  const steps = Math.max(0, (press.up ?? endMs) - press.down) / stepMs
  if (block === 'short') return steps <= TAP_STEPS ? 'ok' : 'notTap'
  if (steps < LONG_STEPS.least) return 'tooShort'
  return steps > LONG_STEPS.most ? 'tooLong' : 'ok'
}

/** What became of each block; a press still held at the end ends there. */
function scorePresses(
  seq: readonly Block[],
  presses: readonly Press[],
  stepMs: number,
  endMs = Number.POSITIVE_INFINITY,
): HoldScore {
  const starts = holdStarts(seq, stepMs)
  const met = seq.map((): Press | undefined => undefined)
  let extras = 0
  for (const press of [...presses].sort((a, b) => a.down - b.down)) {
    const at = nearestStart(starts, press.down, holdWindowMs(stepMs))
    if (at < 0 || (met[at] && seq[at] !== 'rest')) extras += 1
    else met[at] = press
  }
  return { codes: seq.map((block, at) => codeOf(block, met[at], endMs, stepMs)), extras }
}

const shareOf = ({ codes, extras }: HoldScore) =>
  codes.filter((code) => code === 'ok').length / (codes.length + extras)

/** Scores a run. Double taps count as one press if the score is then better. */
export function scoreHold(
  seq: readonly Block[],
  presses: readonly Press[],
  stepMs: number,
  endMs?: number,
): HoldScore {
  const each = scorePresses(seq, presses, stepMs, endMs)
  const joined = scorePresses(seq, withoutDoubles(presses, stepMs), stepMs, endMs)
  return shareOf(joined) > shareOf(each) ? joined : each
}

export const isHoldPassed = (score: HoldScore, minShare = 0.7) => shareOf(score) >= minShare

/** What went wrong most often. Where the rhythm has no rests, it never is a rest. */
export function holdFault({ codes, extras }: HoldScore, hasRest = true): HoldFault {
  const count = (...wanted: HoldCode[]) => codes.filter((code) => wanted.includes(code)).length
  const faults: [HoldFault, number][] = [
    ['rest', count('touched') + (hasRest ? extras : 0)],
    ['long', count('tooShort')],
    ['short', count('notTap', 'tooLong')],
    ['miss', count('missed') + (hasRest ? 0 : extras)],
  ]
  return faults.reduce((worst, fault) => (fault[1] > worst[1] ? fault : worst))[0]
}
