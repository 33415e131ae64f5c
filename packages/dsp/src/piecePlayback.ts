import type { Piece } from '@tuvo/kiremo'
import {
  type PlayMode,
  SCHEDULER_TICK_MS,
  type SchedulerCallbacks,
  StepScheduler,
  type VisualStep,
} from './scheduler'
import type { Synth } from './synth'
import { whenAudioMoves } from './waking'

export interface PiecePlaybackOptions {
  mode: PlayMode
  /** Asked again at every step, as is the next one, so that changes are heard at once. */
  getPiece(): Piece
  isClickEnabled?(): boolean
  /** A kick and a shaker beat in place of the click. */
  hasDrums?: boolean
  /** Only called when another step begins to sound. */
  onStep?(step: VisualStep): void
  /** The piece has come to its end by itself. */
  onEnd?(): void
}

export interface PiecePlayback {
  scheduler: StepScheduler
  /** Ends the playback and its sound; `onEnd` stays silent too. */
  stop(): void
}

/** A slow device takes longer to prepare its first beats than the usual start allows. */
const FIRST_START_OFFSET_SEC = 0.3
/** Prepared at once: while they sound, the device is busy drawing the screen for the first time. */
const FIRST_BEATS_SEC = 0.8
const playedContexts = new WeakSet<BaseAudioContext>()

/** Plays a piece on a synthesiser until it ends or is stopped. */
export function playPiece(synth: Synth, options: PiecePlaybackOptions): PiecePlayback {
  let lastStep: VisualStep | null = null
  let onEnd = options.onEnd
  const callbacks: SchedulerCallbacks = {
    getPiece: options.getPiece,
    getNow: () => synth.graph.ctx.currentTime,
    isClickEnabled: options.isClickEnabled,
    onScheduleNote: (note, time, duration) =>
      synth.triggerPitch(note.p, options.getPiece().pitchSystem, time, duration, note.vel),
    onScheduleClick: (time, isCycleStart) =>
      options.hasDrums
        ? synth.triggerDrum(isCycleStart ? 'kick' : 'shaker', time)
        : synth.triggerClick(time, isCycleStart),
    onVisualStep(step) {
      if (step === lastStep) return
      lastStep = step
      options.onStep?.(step)
    },
    onStop() {
      clearInterval(timer)
      onEnd?.()
    },
  }
  const scheduler = new StepScheduler(callbacks)
  let timer: ReturnType<typeof setInterval> | undefined
  const { ctx } = synth.graph
  const giveUp = whenAudioMoves(ctx, () => {
    timer = setInterval(() => {
      scheduler.tick()
      scheduler.advanceVisualFrame()
    }, SCHEDULER_TICK_MS)
    const isFirst = !playedContexts.has(ctx)
    scheduler.start(options.mode, { startOffsetSec: isFirst ? FIRST_START_OFFSET_SEC : undefined })
    if (isFirst) scheduler.tick(FIRST_BEATS_SEC)
    playedContexts.add(ctx)
  })
  return {
    scheduler,
    stop() {
      onEnd = undefined
      giveUp()
      scheduler.stop()
      synth.silence()
    },
  }
}
