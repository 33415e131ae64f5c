import type { AudioGraph } from './graph'
import { ENVELOPE_FLOOR, RELEASE_SEC } from './voice'

/** Sources run a little longer than their envelopes, so that none is cut off while it is heard. */
export const SOURCE_TAIL_SEC = 0.04

function connectedGain(ctx: BaseAudioContext, bus: AudioNode): GainNode {
  const node = ctx.createGain()
  node.connect(bus)
  return node
}

function stopSource(source: AudioScheduledSourceNode, time: number) {
  try {
    source.stop(time)
  } catch {
    // Safari 14 lets a source be stopped only once; behind a closed outlet it is silent anyway.
  }
}

/** What a playback sounds through, so that Stop can take back also what was scheduled long ago. */
export class Outlet {
  readonly ctx: BaseAudioContext
  readonly voices: GainNode
  readonly clicks: GainNode
  private readonly startTimes = new Map<AudioScheduledSourceNode, number>()

  constructor(graph: AudioGraph<BaseAudioContext>) {
    this.ctx = graph.ctx
    this.voices = connectedGain(graph.ctx, graph.voiceBus)
    this.clicks = connectedGain(graph.ctx, graph.clickBus)
  }

  start(source: AudioScheduledSourceNode, time: number, stopTime?: number): void {
    source.start(time)
    if (stopTime !== undefined) source.stop(stopTime)
    this.startTimes.set(source, time)
    source.onended = () => this.startTimes.delete(source)
  }

  /** Fades what sounds like a released voice and drops what has not begun. */
  close(): void {
    const now = this.ctx.currentTime
    for (const { gain } of [this.voices, this.clicks]) {
      gain.setValueAtTime(1, now)
      gain.exponentialRampToValueAtTime(ENVELOPE_FLOOR, now + RELEASE_SEC)
    }
    for (const [source, startsAt] of this.startTimes)
      stopSource(source, startsAt >= now ? now : now + RELEASE_SEC + SOURCE_TAIL_SEC)
  }
}
