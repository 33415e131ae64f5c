// A device that wakes up says that its sound runs while the sound's clock still stands. Lights and
// beats that began then would come before their sounds, and taps be judged against the wrong moment.

const POLL_MS = 10
/** The clock of a sound that runs moves in small leaps. */
const LEAP_MS = 100

/** What both clocks showed when a sound was last seen to move. */
const seenMoving = new WeakMap<BaseAudioContext, { audioSec: number; dateMs: number }>()

/** True where the platform gives no state. */
export function isAudioRunning(ctx: BaseAudioContext): boolean {
  return ctx.state === undefined || ctx.state === 'running'
}

/** Whether the clock of a running sound has kept pace since it was last seen to move. */
export function isAudioMoving(ctx: BaseAudioContext): boolean {
  const seen = seenMoving.get(ctx)
  if (!seen || !isAudioRunning(ctx)) return false
  const behindMs = Date.now() - seen.dateMs - (ctx.currentTime - seen.audioSec) * 1000
  return Math.abs(behindMs) < LEAP_MS
}

/**
 * The one start of every playback: begins at once while the sound moves, else as soon as it does.
 * The answered function gives up waiting.
 */
export function whenAudioMoves(ctx: BaseAudioContext, begin: () => void): () => void {
  if (isAudioMoving(ctx)) {
    begin()
    return () => {}
  }
  const standsAt = ctx.currentTime
  const poll = setInterval(() => {
    if (!isAudioRunning(ctx) || ctx.currentTime === standsAt) return
    clearInterval(poll)
    seenMoving.set(ctx, { audioSec: ctx.currentTime, dateMs: Date.now() })
    begin()
  }, POLL_MS)
  return () => clearInterval(poll)
}

/** Answers whether a sound moves, as soon as it does or when the time is up. */
export function untilAudioMoves(ctx: BaseAudioContext, timeoutMs: number): Promise<boolean> {
  return new Promise((resolve) => {
    const deadline = setTimeout(() => {
      giveUp()
      resolve(false)
    }, timeoutMs)
    const giveUp = whenAudioMoves(ctx, () => {
      clearTimeout(deadline)
      resolve(true)
    })
  })
}
