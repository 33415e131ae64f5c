import { onPageHidden } from '@tuvo/dsp'

export const PLAY_GUARD_MARGIN_SEC = 1.5

export interface PlayGuardHandle {
  /** The player reached its end. */
  end(): void
  /** The player could not play. */
  fail(): void
  /** The play was replaced or stopped: nothing is reported. */
  cancel(): void
}

export const playGuardEnv = {
  now: () => performance.now(),
  setTimer: (action: () => void, milliseconds: number) => window.setTimeout(action, milliseconds),
  clearTimer: (timer: number) => window.clearTimeout(timer),
  onHidden: onPageHidden,
}

export interface PlayGuardOptions {
  env?: typeof playGuardEnv
  /** Silences the player when the guard ends the play by itself. */
  halt?: () => void
  /** Whether sound can be heard now. */
  audible?: () => boolean
  marginSec?: number
}

/**
 * Reports once whether a playback was heard. It was if it ended by itself, or if its length and the
 * margin have passed, while the sound was on and the page visible.
 */
export function guardPlay(
  seconds: number,
  onResult: (heard: boolean) => void,
  options: PlayGuardOptions = {},
): PlayGuardHandle {
  const { env = playGuardEnv, halt, audible = () => true } = options
  const expectedMs = Math.max(0, seconds) * 1000
  const marginMs = (options.marginSec ?? PLAY_GUARD_MARGIN_SEC) * 1000
  const startedAt = env.now()
  let isSettled = false

  const settle = (heard?: () => boolean) => {
    if (isSettled) return
    isSettled = true
    env.clearTimer(timer)
    unsubscribe()
    if (heard) onResult(heard())
  }
  const giveUp = (heard: () => boolean) => {
    halt?.()
    settle(heard)
  }
  const timer = env.setTimer(
    () => giveUp(() => env.now() - startedAt >= expectedMs && audible()),
    expectedMs + marginMs,
  )
  const unsubscribe = env.onHidden(() => giveUp(() => false))
  return {
    end: () => settle(audible),
    fail: () => settle(() => false),
    cancel: () => settle(),
  }
}
