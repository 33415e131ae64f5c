import { LOOKAHEAD_SEC, SCHEDULER_TICK_MS } from '@tuvo/dsp'
import type { PitchSystemId } from '@tuvo/theory'
import type { SoundPlayer, TimedSound } from './player'
import { whenReady } from './unlock'

const START_SEC = 0.1

export interface Loop {
  /** How many steps a pass has. */
  steps: number
  /** Asked anew for every step, so that the tempo can change at any time. */
  stepSec(): number
  /** Asked as late as possible; `at` counts from the step. */
  soundsAt(step: number, pass: number): readonly TimedSound[]
  /** The step is heard now; with the page's time, in milliseconds, at which it is. */
  onStep?(step: number, pass: number, heardMs: number): void
  onPass?(pass: number): void
  /** Something else plays, or the page was hidden. */
  onStop?(): void
}

/** Plays a loop on the audio clock, or silently on the page's where nothing can sound. */
export function playLoop(player: SoundPlayer, system: PitchSystemId, loop: Loop): void {
  const { steps, stepSec, soundsAt, onStep, onPass, onStop } = loop
  player.stop()
  let isWanted = true
  let ticks: ReturnType<typeof setInterval> | undefined
  player.onHalt(() => {
    isWanted = false
    clearInterval(ticks)
    onStop?.()
  })

  let count = 0
  let nextSec = 0
  const scheduleStep = () => {
    const step = count % steps
    const pass = Math.floor(count / steps)
    const from = nextSec
    const sounds = soundsAt(step, pass).map((sound) => ({ ...sound, at: from + sound.at }))
    if (player.isAudible) player.sound(sounds, system)
    if (onStep) player.at(from, () => onStep(step, pass, player.zeroMs + from * 1000))
    nextSec += stepSec()
    if (onPass && step === steps - 1) player.at(nextSec, () => onPass(pass))
    count += 1
  }
  const tick = () => {
    while (isWanted && nextSec < player.nowSec + LOOKAHEAD_SEC) scheduleStep()
  }
  whenReady(() => {
    if (!isWanted) return
    player.begin(START_SEC)
    ticks = setInterval(tick, SCHEDULER_TICK_MS)
    tick()
  })
}
