import { getAudioGraph } from '@tuvo/dsp'

const LONGEST_LATENCY_MS = 300

/** On Linux, Firefox may freeze for good when it is asked while it fills its sound buffer. */
const freezes = () => /Linux.*Firefox/.test(navigator.userAgent)

/** The seconds that a sound takes from the audio clock to the ear; 0 where the browser can't tell. */
export function outputLatencyOf(ctx: BaseAudioContext): number {
  if (freezes()) return 0
  const { outputLatency } = ctx as AudioContext
  return Number.isFinite(outputLatency) ? outputLatency : 0
}

/** The latency of the application's sound, within reason. */
export function outputLatencyMs(): number {
  const graph = getAudioGraph()
  const latency = graph ? outputLatencyOf(graph.ctx) : 0
  return Math.min(LONGEST_LATENCY_MS, Math.max(0, Math.round(latency * 1000)))
}

/** The page's time at which a moment of the audio clock is heard. */
export function audioToPageMs(audioSec: number, nowSec: number): number {
  return performance.now() + (audioSec - nowSec) * 1000 + outputLatencyMs()
}
