import { type GameNote, isHomeDegree, type PadCheck, toDegreeNote } from '@tuvo/lessons'

interface PadLevel {
  /** How much of the target is kept. */
  length: number
  /** Multiplies the step length: above 1 is slower. */
  tempo: number
  /** The next stone glows after a wrong tap. */
  wrongGlow: boolean
}

const EASIEST = -2
const HARDEST = 1

const levels: Record<number, PadLevel> = {
  [-2]: { length: 0.5, tempo: 1.5, wrongGlow: true },
  [-1]: { length: 0.75, tempo: 1.25, wrongGlow: true },
  0: { length: 1, tempo: 1, wrongGlow: true },
  1: { length: 1, tempo: 0.85, wrongGlow: false },
}

export function clampPadLevel(level: number): number {
  return Number.isFinite(level) ? Math.min(HARDEST, Math.max(EASIEST, Math.trunc(level))) : 0
}

export const canBeEasier = (level: number) => level > EASIEST

export interface PadTarget {
  target: number[]
  melody: GameNote[] | undefined
  tempoScale: number
  wrongGlow: boolean
}

/** The melody with its first notes only, or with its last ones, and the rests between them. */
function cutMelody(melody: GameNote[], soundingNotes: number, isEnd: boolean): GameNote[] {
  const sounding = melody.flatMap((note, i) => (toDegreeNote(note).d > 0 ? [i] : []))
  return isEnd
    ? melody.slice(sounding[sounding.length - soundingNotes])
    : melody.slice(0, sounding[soundingNotes - 1] + 1)
}

/** How many notes to keep of a tune. A motif that comes again in it isn't cut in the middle. */
function keptLength(target: readonly number[], kept: number): number {
  const again = target.indexOf(target[0], target.length - kept)
  return again > 0 && again <= target.length / 2 ? target.length - again : kept
}

/**
 * Fits a target to the child: shorter and slower after trouble, faster after a clean run. A tune
 * that ends at home is cut at its beginning, so that it still does; any other at its end.
 */
export function adaptPadTarget(padLevel: number, target: number[], melody?: GameNote[]): PadTarget {
  const { length, tempo, wrongGlow } = levels[clampPadLevel(padLevel)]
  const shorter = Math.min(target.length, Math.max(2, Math.ceil(target.length * length)))
  const kept = keptLength(target, shorter)
  const comesHome = isHomeDegree(target[target.length - 1])
  const sounding = (melody ?? []).map((note) => toDegreeNote(note).d).filter((d) => d > 0)
  const isSameTune = sounding.join() === target.join()
  const isCut = isSameTune && kept < target.length
  return {
    target: comesHome ? target.slice(-kept) : target.slice(0, kept),
    melody: melody && isCut ? cutMelody(melody, kept, comesHome) : melody,
    tempoScale: tempo,
    wrongGlow,
  }
}

const asHome = (degree: number) => (degree === 8 ? 1 : degree)

export interface PadCheckResult {
  ok: boolean
  missing?: 'first' | 'last'
}

/** Judges the last taps: how the little tune begins and how it ends. */
export function checkPadTaps(taps: number[], { count, first, last }: PadCheck): PadCheckResult {
  if (taps.length < count) return { ok: false }
  const tune = taps.slice(-count).map(asHome)
  if (first && tune[0] !== asHome(first)) return { ok: false, missing: 'first' }
  if (last && tune[count - 1] !== asHome(last)) return { ok: false, missing: 'last' }
  return { ok: true }
}
