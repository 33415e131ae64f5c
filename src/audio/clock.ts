import { getAudioGraph } from '@tuvo/dsp'

const LONGEST_LATENCY_MS = 300

/** How long a sound takes from the audio clock to the ear, where the browser can tell. */
export function outputLatencyMs(): number {
  const latency = getAudioGraph()?.ctx.outputLatency
  if (latency === undefined || !Number.isFinite(latency)) return 0
  return Math.min(LONGEST_LATENCY_MS, Math.max(0, Math.round(latency * 1000)))
}

/** The page's time at which a moment of the audio clock is heard. */
export function audioToPageMs(audioSec: number, nowSec: number): number {
  return performance.now() + (audioSec - nowSec) * 1000 + outputLatencyMs()
}
