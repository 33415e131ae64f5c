import { type PlayedTap, withoutEchoes } from '../../kit/taps'

const MIN_TOLERANCE_MS = 110
const QUIET_MS = 450
const GIVE_UP_MS = 2600

export type ClapVerdict = 'ok' | 'few' | 'many' | 'timing'

const gapsOf = (times: readonly number[]) =>
  times.slice(1).map((time, index) => time - times[index])

/** When each clap of a pattern comes after the first; negative lengths are rests. */
export function clapOnsetsMs(pattern: readonly number[], stepSec: number): number[] {
  let squares = 0
  const onsets = pattern.flatMap((length) => {
    const at = Math.round(squares * stepSec * 1000)
    squares += Math.abs(length)
    return length > 0 ? [at] : []
  })
  return onsets.map((onset) => onset - onsets[0])
}

/** How far a clap may be off; quick rhythms leave less room. */
export function clapTolerance(onsets: readonly number[], tolMs: number): number {
  const shortest = onsets.length > 1 ? Math.min(...gapsOf(onsets)) : tolMs
  return Math.max(MIN_TOLERANCE_MS, Math.min(tolMs, shortest * 0.5))
}

/**
 * The touches of a turn as they were meant. Double taps count as one touch if the rhythm is only
 * right with that.
 */
export function meantClaps(
  taps: readonly PlayedTap[],
  onsets: readonly number[],
  tolerance: number,
): readonly number[] {
  const [all, single] = [taps, withoutEchoes(taps)].map((claps) => claps.map(({ ms }) => ms))
  const keepRhythm = (claps: readonly number[]) =>
    claps.every((ms, index) => Math.abs(ms - claps[0] - onsets[index]) <= tolerance)
  return keepRhythm(single) && !keepRhythm(all) ? single : all
}

export function compareClaps(
  taps: readonly number[],
  onsets: readonly number[],
  tolerance: number,
  isStrict: boolean,
): ClapVerdict {
  if (taps.length !== onsets.length) return taps.length < onsets.length ? 'few' : 'many'
  const isNear = (a: number, b: number) => Math.abs(a - b) <= tolerance
  const gaps = gapsOf(onsets)
  const isInTime = taps.every((tap, index) => isNear(tap - taps[0], onsets[index]))
  const areGapsRight = gapsOf(taps).every((gap, index) => isNear(gap, gaps[index]))
  return isInTime && (areGapsRight || !isStrict) ? 'ok' : 'timing'
}

/**
 * How long after the last clap the child's turn is over. While claps are missing, the longest gap
 * of the rhythm must fit into it. With a microphone it also does at the end, as claps are heard
 * late.
 */
export function turnEndsAfterMs(
  count: number,
  onsets: readonly number[],
  tolerance: number,
  isMic: boolean,
): number {
  const longestGap = Math.max(0, ...gapsOf(onsets)) + tolerance
  if (count > onsets.length) return 0
  if (count === onsets.length) return isMic ? Math.max(QUIET_MS, longestGap) : QUIET_MS
  return Math.max(GIVE_UP_MS, longestGap)
}
