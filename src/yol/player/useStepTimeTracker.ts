import { onPageHidden } from '@tuvo/dsp'
import { useEffect } from 'react'
import { addStepSeconds, readStepTimes, writeStepTimes } from './stepTimes'

const TICK_MS = 1000
/** A tick counts no more than this: if it came later, the tablet was asleep. */
const LONGEST_TICK_SEC = 2
/** After this long without a touch or a key, the child counts as away. */
const AWAY_MS = 60_000
const TICKS_A_WRITE = 5

function trackStepTime(week: number, step: number): () => void {
  let lastActivity = performance.now()
  let lastTick = lastActivity
  let ticks = 0
  let pendingSec = 0

  const flush = () => {
    if (pendingSec > 0) writeStepTimes(addStepSeconds(readStepTimes(), week, step, pendingSec))
    pendingSec = 0
  }
  const tick = () => {
    const now = performance.now()
    const isThere = document.visibilityState === 'visible' && now - lastActivity <= AWAY_MS
    if (isThere) pendingSec += Math.min(LONGEST_TICK_SEC, (now - lastTick) / 1000)
    lastTick = now
    ticks += 1
    if (ticks % TICKS_A_WRITE === 0) flush()
  }
  const noteActivity = () => {
    lastActivity = performance.now()
  }

  const timer = setInterval(tick, TICK_MS)
  const stopHidden = onPageHidden(flush)
  window.addEventListener('pagehide', flush)
  window.addEventListener('pointerdown', noteActivity, true)
  window.addEventListener('keydown', noteActivity, true)
  return () => {
    clearInterval(timer)
    stopHidden()
    window.removeEventListener('pagehide', flush)
    window.removeEventListener('pointerdown', noteActivity, true)
    window.removeEventListener('keydown', noteActivity, true)
    flush()
  }
}

/** Measures how long a step is on screen while the child is there. */
export function useStepTimeTracker(week: number | undefined, step: number): void {
  useEffect(() => (week === undefined ? undefined : trackStepTime(week, step)), [week, step])
}
