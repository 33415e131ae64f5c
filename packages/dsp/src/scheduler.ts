import {
  notesInCycle,
  type Piece,
  type PieceNote,
  playOrder,
  type SectionLetter,
} from '@tuvo/kiremo'
import { groupStarts } from '@tuvo/theory'
import { stepSecondsFor } from './timing'
import { NOTE_GATE } from './voice'

/** How often a driver calls `tick` and then `advanceVisualFrame`. */
export const SCHEDULER_TICK_MS = 25
/** Steps are handed over this early, so that a late page timer never delays a sound. */
export const LOOKAHEAD_SEC = 0.12
export const START_OFFSET_SEC = 0.04

/** "loop" repeats the current section, "sequence" plays the order once, "once" the section once. */
export type PlayMode = 'loop' | 'sequence' | 'once'

export interface VisualStep {
  section: SectionLetter
  /** The place in the play order; 0 unless the play order is played. */
  orderIndex: number
  step: number
  time: number
  stepSec: number
  isGroupStart: boolean
  isCycleStart: boolean
  notes: PieceNote[]
}

export interface SchedulerCallbacks {
  /** Read again at every step: edits are heard from the next step on. */
  getPiece(): Piece
  getNow(): number
  isClickEnabled?(): boolean
  onScheduleClick?(time: number, isCycleStart: boolean): void
  onScheduleNote?(note: PieceNote, time: number, duration: number, section: SectionLetter): void
  onScheduleStep?(step: VisualStep): void
  onVisualStep?(step: VisualStep): void
  onSectionChange?(section: SectionLetter, orderIndex: number): void
  onStop?(): void
}

export type NotesProvider = (cycle: number) => PieceNote[]

export interface StartOptions {
  startOffsetSec?: number
  notesProvider?: NotesProvider
}

/** Which section a cycle plays. */
function placeInOrder(piece: Piece, mode: PlayMode, cycle: number) {
  if (mode !== 'sequence') return { section: piece.current, orderIndex: 0 }
  const order = playOrder(piece)
  const orderIndex = Math.min(cycle, order.length - 1)
  return { section: order[orderIndex], orderIndex }
}

function cyclesToPlay(piece: Piece, mode: PlayMode): number {
  if (mode === 'loop') return Number.POSITIVE_INFINITY
  return mode === 'once' ? 1 : playOrder(piece).length
}

/** Plays a piece step by step on the audio clock; the callbacks make the sound. */
export class StepScheduler {
  private readonly cb: SchedulerCallbacks
  private running = false
  private mode: PlayMode = 'loop'
  private nextStepTime = 0
  private stepInCycle = 0
  private totalStepCount = 0
  private stopAtTime: number | null = null
  private lastVisualOrderIndex = -1
  private visualQueue: VisualStep[] = []
  private customNotesProvider: NotesProvider | null = null

  constructor(callbacks: SchedulerCallbacks) {
    this.cb = callbacks
  }

  isRunning(): boolean {
    return this.running
  }

  getMode(): PlayMode {
    return this.mode
  }

  /** The sounding step and those scheduled after it. */
  getVisualQueue(): readonly VisualStep[] {
    return this.visualQueue
  }

  start(mode: PlayMode = 'loop', options: StartOptions = {}): void {
    const { startOffsetSec = START_OFFSET_SEC } = options
    this.stop()
    this.running = true
    this.mode = mode
    this.nextStepTime = this.cb.getNow() + startOffsetSec
    this.stepInCycle = 0
    this.totalStepCount = 0
    this.lastVisualOrderIndex = -1
    this.customNotesProvider = options.notesProvider ?? null
    // Looks further ahead for a late start, so that the first steps are handed over now.
    this.tick(startOffsetSec - START_OFFSET_SEC)
  }

  stop(): void {
    if (!this.running) return
    this.running = false
    this.stopAtTime = null
    this.visualQueue = []
    this.customNotesProvider = null
    this.cb.onStop?.()
  }

  /** Schedules and answers the steps that are due, and those of the next `extraSec` seconds. */
  tick(extraSec = 0): VisualStep[] {
    const scheduled: VisualStep[] = []
    const horizon = this.cb.getNow() + LOOKAHEAD_SEC + extraSec
    while (this.running && this.stopAtTime === null && this.nextStepTime < horizon) {
      const piece = this.cb.getPiece()
      if (this.totalStepCount >= piece.time.cycleSteps * cyclesToPlay(piece, this.mode))
        this.stopAtTime = this.nextStepTime
      else scheduled.push(this.scheduleStep(piece))
    }
    return scheduled
  }

  /** Reports the step that sounds now, and stops once the end has passed. */
  advanceVisualFrame(now = this.cb.getNow()): VisualStep | null {
    if (!this.running) return null
    if (this.stopAtTime !== null && now >= this.stopAtTime) {
      this.stop()
      return null
    }
    while (this.visualQueue.length > 1 && this.visualQueue[1].time <= now) this.visualQueue.shift()
    const sounding = this.visualQueue[0]
    if (!sounding || sounding.time > now) return null
    if (sounding.orderIndex !== this.lastVisualOrderIndex) {
      this.lastVisualOrderIndex = sounding.orderIndex
      this.cb.onSectionChange?.(sounding.section, sounding.orderIndex)
    }
    this.cb.onVisualStep?.(sounding)
    return sounding
  }

  /** The step of the cycle nearest to what is heard now, `latency` seconds after it was played. */
  nearestStepAt(now = this.cb.getNow(), latency = 0): number {
    const { cycleSteps } = this.cb.getPiece().time
    const heard = now - Math.max(0, latency)
    const nearest =
      this.visualQueue.filter(({ time }) => time <= heard).pop() ?? this.visualQueue[0]
    if (!nearest) return 0
    const step = nearest.step + Math.round((heard - nearest.time) / nearest.stepSec)
    return ((step % cycleSteps) + cycleSteps) % cycleSteps
  }

  private scheduleStep(piece: Piece): VisualStep {
    const { cycleSteps } = piece.time
    const cycle = Math.floor(this.totalStepCount / cycleSteps)
    const { section, orderIndex } = placeInOrder(piece, this.mode, cycle)
    // The cycle may have become shorter since the last step.
    const step = this.stepInCycle % cycleSteps
    const time = this.nextStepTime
    const stepSec = stepSecondsFor(piece)
    const isGroupStart = groupStarts(piece.time).includes(step)
    const isCycleStart = step === 0

    if (isGroupStart && (this.cb.isClickEnabled?.() ?? true))
      this.cb.onScheduleClick?.(time, isCycleStart)

    const melody = this.customNotesProvider?.(cycle) ?? piece.sections[section]?.melody ?? []
    const notes = notesInCycle(melody, cycleSteps).filter((note) => note.step === step)
    for (const note of notes)
      this.cb.onScheduleNote?.(note, time, note.len * stepSec * NOTE_GATE, section)

    const scheduled = {
      section,
      orderIndex,
      step,
      time,
      stepSec,
      isGroupStart,
      isCycleStart,
      notes,
    }
    this.visualQueue.push(scheduled)
    this.cb.onScheduleStep?.(scheduled)
    this.nextStepTime += stepSec
    this.stepInCycle = (step + 1) % cycleSteps
    this.totalStepCount += 1
    return scheduled
  }
}
