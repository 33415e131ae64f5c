/** How many samples the detector looks at in one go. */
export const FRAME_SAMPLES = 1024

const WARMUP_FRAMES = 6
const HISTORY = 8
const THRESHOLD_FACTOR = 3.5
const LEAST_THRESHOLD = 0.012
const REFRACTORY_MS = 160
const JUMP_FACTOR = 3
/** How quiet it has to be before a clap, compared with the threshold. */
const QUIET_FACTOR = 0.5
const DECAY_FACTOR = 0.35
const LONGEST_MS = 200
const FLOOR_RATE = { quiet: 0.05, loud: 0.002 }

type Frame = Float32Array | readonly number[]

function rootMean(frame: Frame, powerAt: (index: number) => number, count: number): number {
  let sum = 0
  for (let index = frame.length - count; index < frame.length; index++) sum += powerAt(index)
  return Math.sqrt(sum / Math.max(1, count))
}

/** How loud a frame is. */
export const frameRms = (frame: Frame) => rootMean(frame, (i) => frame[i] ** 2, frame.length)

/**
 * How much neighbouring samples differ: much in a clap, which hisses, little in a voice or a note.
 */
export const frameFlux = (frame: Frame) =>
  rootMean(frame, (i) => (frame[i] - frame[i - 1]) ** 2, Math.max(0, frame.length - 1))

const mean = (list: readonly number[]) =>
  list.reduce((sum, value) => sum + value, 0) / Math.max(1, list.length)

/** Finds hand claps: a sudden rise after a quiet spell that is gone again at once. */
export function createClapDetector() {
  let frames = 0
  let floor = 0
  let isLoud = false
  let lastRiseMs = Number.NEGATIVE_INFINITY
  let recent: number[] = []
  let candidate: { ms: number; peak: number } | undefined

  const remember = (level: number) => {
    recent = [...recent, level].slice(-HISTORY)
  }
  /** Answers when the candidate began, once it has died away. A sound that goes on isn't a clap. */
  const confirm = (level: number, ms: number): number | undefined => {
    if (!candidate) return undefined
    candidate.peak = Math.max(candidate.peak, level)
    const began = candidate.ms
    const isOver = level <= candidate.peak * DECAY_FACTOR
    if (isOver || ms - began > LONGEST_MS) candidate = undefined
    return isOver ? began : undefined
  }

  return {
    /** Answers when a clap began, once it is sure of it. */
    feed(frame: Frame, ms: number): number | undefined {
      const level = frameFlux(frame)
      frames += 1
      if (frames <= WARMUP_FRAMES) {
        floor += (level - floor) / frames
        remember(level)
        return undefined
      }
      const threshold = Math.max(LEAST_THRESHOLD, floor * THRESHOLD_FACTOR)
      const isAbove = level > threshold
      const hadCandidate = candidate !== undefined
      const clap = confirm(level, ms)
      if (!hadCandidate && isAbove && !isLoud && ms - lastRiseMs >= REFRACTORY_MS) {
        lastRiseMs = ms
        const jumps = level >= JUMP_FACTOR * (recent[recent.length - 2] ?? 0)
        if (jumps && mean(recent) <= threshold * QUIET_FACTOR) candidate = { ms, peak: level }
      }
      if (isAbove) isLoud = true
      else if (level < threshold * QUIET_FACTOR) isLoud = false
      floor += (level - floor) * (isAbove ? FLOOR_RATE.loud : FLOOR_RATE.quiet)
      remember(level)
      return clap
    },
  }
}
