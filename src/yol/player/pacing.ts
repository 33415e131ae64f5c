import type { StepKind } from '@tuvo/lessons'
import type { TextKey } from '../../i18n'
import { safeStorage } from '../../platform'
import { games, isGame } from '../games'
import type { HelpLevel } from '../kit/types'

export const AUTO_ADVANCE_MS = 1600
/** A bubble that isn't a cheer vanishes after this time. */
export const BUBBLE_MS = 2800
/** A picture tells a child who can't read what to do. It stays longer, until that is done. */
export const PICTURE_MS = 8000

const READING_MS_PER_CHARACTER = 60
const SHORTEST_READING_MS = 3000
const LONGEST_READING_MS = 12_000
/** The pause between a narration that was heard and the tune it speaks of. */
const HEARD_PAUSE_MS = 600
const IDLE_MS = 15_000
const SHORTEST_IDLE_MS = 100
const LAST_HELP_STAGE = 3

/** Whether a step of this kind plays its tune to begin with. */
function playsAtFirst(kind: StepKind, hasTarget: boolean): boolean {
  if (isGame(kind)) return games[kind].tunePlays !== 'when asked'
  return kind === 'listen' || (kind === 'pad' && hasTarget)
}

/** Whether a step of this kind plays its tune again when the child needs help. */
function playsAsHelp(kind: StepKind): boolean {
  return isGame(kind)
    ? games[kind].tunePlays === 'at first and as help'
    : ['listen', 'pad', 'body', 'grid', 'dizek'].includes(kind)
}

/** The state of a step, as far as it decides when something happens by itself. */
export interface Pace {
  /** Whether the player moves on by itself at all, by the device's setting. */
  enabled: boolean
  /** Homework is played by hand. */
  manualMode: boolean
  started: boolean
  finished: boolean
  /** The child keeps the player on this step. Its tune and the help come all the same. */
  halted: boolean
  /** The child has come back to a step. */
  review: boolean
  isDone: boolean
  narrating: boolean
}

/** Whether the player may do something by itself on this step. */
function runsByItself({ enabled, manualMode, started, finished, review }: Pace): boolean {
  return enabled && !manualMode && started && !finished && !review
}

export function readingTimeMs(text: string): number {
  const time = text.length * READING_MS_PER_CHARACTER
  return Math.min(LONGEST_READING_MS, Math.max(SHORTEST_READING_MS, time))
}

interface Narrated {
  isDone: boolean
  narrating: boolean
  /** The narration was played to its end. */
  heard: boolean
  text: string
}

/** When a step that is only read counts as done. */
export function readStepDoneDelayMs({
  needsActivity,
  isDone,
  narrating,
  heard,
  text,
}: Narrated & { needsActivity: boolean }): number | undefined {
  if (needsActivity || isDone || narrating) return undefined
  return heard ? 0 : readingTimeMs(text)
}

interface Playable {
  kind: StepKind
  hasPlay: boolean
  hasTarget: boolean
}

/** When a step's example plays by itself. */
export function autoPlayDelayMs(pace: Pace & Narrated & Playable): number | undefined {
  const { kind, hasPlay, hasTarget, isDone, narrating, heard, text } = pace
  const isPlayed = hasPlay && playsAtFirst(kind, hasTarget)
  if (!runsByItself(pace) || !isPlayed || isDone || narrating) return undefined
  return heard ? HEARD_PAUSE_MS : readingTimeMs(text)
}

/** Whether the player moves on by itself: not from this step, not yet, or now. */
export function autoAdvanceState(pace: Pace): 'off' | 'wait' | 'advance' {
  if (pace.halted || !runsByItself(pace)) return 'off'
  return pace.isDone && !pace.narrating ? 'advance' : 'wait'
}

interface Idle {
  started: boolean
  finished: boolean
  /** Homework is played by hand. */
  hwMode: boolean
  needsActivity: boolean
  isDone: boolean
  narrating: boolean
  melodyPlaying: boolean
}

/** Whether the player helps a child who does nothing. */
export function idleHelpArmed(idle: Idle): boolean {
  const { started, finished, hwMode, needsActivity, isDone } = idle
  const isWaiting = started && !finished && !hwMode && needsActivity && !isDone
  return isWaiting && !idle.narrating && !idle.melodyPlaying
}

export function idleHelpDelayMs(
  isArmed: boolean,
  stage: HelpLevel,
  idleMs: number,
): number | undefined {
  return isArmed && stage < LAST_HELP_STAGE ? idleMs : undefined
}

export interface IdleHelp {
  stage: HelpLevel
  /** Counts what the child does, so that each time the waiting starts over. */
  tick: number
}

export const NO_HELP: IdleHelp = { stage: 0, tick: 0 }

export function nextIdleHelp({ stage, tick }: IdleHelp, event: 'activity' | 'timeout'): IdleHelp {
  if (event === 'activity') return { stage: 0, tick: tick + 1 }
  return { stage: Math.min(LAST_HELP_STAGE, stage + 1) as HelpLevel, tick }
}

export function idleHelpTextKey(stage: HelpLevel, hasHint: boolean): TextKey | undefined {
  if (stage === 1) return hasHint ? 'ek.help.hintWith' : 'ek.help.generic'
  if (stage === 0) return undefined
  return stage === 2 ? 'ek.help.again' : 'ek.help.together'
}

/** Whether the step or its game plays its tune again as help, so that the narration need not. */
export function stepReplaysItself(kind: StepKind, hasPlay: boolean): boolean {
  return hasPlay && playsAsHelp(kind)
}

export function parseIdleMs(stored: string | null): number {
  const idleMs = stored && /^\d{1,6}$/.test(stored) ? Number(stored) : 0
  return idleMs >= SHORTEST_IDLE_MS && idleMs <= IDLE_MS ? idleMs : IDLE_MS
}

// Nothing in the application writes these two: they are for classrooms and tests.

/** Whether examples play and steps follow each other by themselves. */
export function autoAdvanceEnabled(): boolean {
  return safeStorage.read('ravelo.yol.auto') !== '0'
}

export function readIdleMs(): number {
  return parseIdleMs(safeStorage.read('ravelo.yol.idleMs'))
}
