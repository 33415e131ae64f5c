/*
 * Builds the fixed chain of audio nodes that sound passes on its way out, and holds the volume.
 * `createAudioGraph` makes three buses at full level, joins them in one master gain and leads that
 * through the limiter, the clipper where there is one, and the ceiling. The volume lives both in a
 * variable and on the master node, and `setMasterGain` keeps the two together. The limiter's
 * settings and the ceiling are exported because the offline renderer applies the same numbers.
 */
import { connectInRow } from './connect'

export const DEFAULT_VOLUME = 0.25
export const VOLUME_MIN = 0
export const VOLUME_MAX = 1
export const COMPRESSOR_SETTINGS = {
  threshold: -10,
  knee: 0,
  ratio: 12,
  attack: 0.003,
  release: 0.1,
} as const
export const CEILING_DB = -6
/**
 * Decibels to a factor: 10 ** (-6 / 20) is about 0.501, so a full-scale sample leaves at half its
 * size.
 */
export const CEILING_GAIN = 10 ** (CEILING_DB / 20)

/**
 * The one way to the speakers:
 * voices, clicks and narration → master → limiter → clipper → ceiling → destination.
 */
export interface AudioGraph<Context extends BaseAudioContext = AudioContext> {
  ctx: Context
  voiceBus: GainNode
  clickBus: GainNode
  narrationBus: GainNode
  master: GainNode
  limiter: DynamicsCompressorNode
  /**
   * Null where the context cannot make a wave shaper; the limiter then feeds the ceiling directly.
   */
  clipper: WaveShaperNode | null
  ceiling: GainNode
  getMasterGain(): number
  /** Sets the volume and answers what it became. */
  setMasterGain(volume: number): number
}

/**
 * 1.7 becomes 1 and -3 becomes 0, but `undefined`, NaN and both infinities give the default, not a
 * bound.
 */
export function clampVolume(volume: number | undefined): number {
  if (volume === undefined || !Number.isFinite(volume)) return DEFAULT_VOLUME
  return Math.min(VOLUME_MAX, Math.max(VOLUME_MIN, volume))
}

function makeGain(ctx: BaseAudioContext, level: number): GainNode {
  const node = ctx.createGain()
  node.gain.value = level
  return node
}

function makeLimiter(ctx: BaseAudioContext): DynamicsCompressorNode {
  const limiter = ctx.createDynamicsCompressor()
  limiter.threshold.value = COMPRESSOR_SETTINGS.threshold
  limiter.knee.value = COMPRESSOR_SETTINGS.knee
  limiter.ratio.value = COMPRESSOR_SETTINGS.ratio
  limiter.attack.value = COMPRESSOR_SETTINGS.attack
  limiter.release.value = COMPRESSOR_SETTINGS.release
  return limiter
}

/** A straight line from -1 to +1: what lies within passes, what lies beyond is clipped. */
function makeClipper(ctx: BaseAudioContext): WaveShaperNode | null {
  if (typeof ctx.createWaveShaper !== 'function') return null
  const clipper = ctx.createWaveShaper()
  // The shaper interpolates between the three points and holds the end values beyond them: 0.4
  // stays 0.4, 1.8 becomes 1.
  clipper.curve = new Float32Array([-1, 0, 1])
  clipper.oversample = 'none'
  return clipper
}

export function createAudioGraph<Context extends BaseAudioContext>(
  ctx: Context,
  volume: number = DEFAULT_VOLUME,
): AudioGraph<Context> {
  // Kept beside the node because a gain's value is stored in single precision: 0.3 would not read
  // back as exactly 0.3.
  let masterGain = clampVolume(volume)
  const voiceBus = makeGain(ctx, 1)
  const clickBus = makeGain(ctx, 1)
  const narrationBus = makeGain(ctx, 1)
  const master = makeGain(ctx, masterGain)
  const limiter = makeLimiter(ctx)
  const clipper = makeClipper(ctx)
  const ceiling = makeGain(ctx, CEILING_GAIN)

  for (const bus of [voiceBus, clickBus, narrationBus]) bus.connect(master)
  // The clipper comes before the ceiling, so nothing louder than `CEILING_GAIN` gets out when it
  // is present.
  connectInRow(master, limiter, ...(clipper ? [clipper] : []), ceiling, ctx.destination)

  return {
    ctx,
    voiceBus,
    clickBus,
    narrationBus,
    master,
    limiter,
    clipper,
    ceiling,
    getMasterGain: () => masterGain,
    setMasterGain(next) {
      masterGain = clampVolume(next)
      master.gain.value = masterGain
      master.gain.setValueAtTime?.(masterGain, ctx.currentTime)
      return masterGain
    },
  }
}
