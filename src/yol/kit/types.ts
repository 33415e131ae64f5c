import type { GameNote, GameSpec, LessonPack } from '@tuvo/lessons'
import type { PitchRow, PitchSystemId } from '@tuvo/theory'
import type { ReactNode } from 'react'
import type { GameAudio } from '../../audio'

/** What the mascot's face shows beside something said. */
export type SayMood = 'idle' | 'happy' | 'thinking'

/** How far idle help has gone: 1 hint and glow, 2 play it again, 3 do it together. */
export type HelpLevel = 0 | 1 | 2 | 3

/** The way from a step, or the game in it, back to the week player. */
export interface StepCtl {
  /** Shows a text in the mascot's bubble, and beside it a picture for whoever can't read yet. */
  say(text: string, mood?: SayMood, picture?: ReactNode): void
  /** Puts words of the step's own in the place of "listen again"; without a text the usual ones. */
  helpWith(text?: string): void
  /** Tells whether the step plays a melody. Meanwhile the mascot dances, and no help comes. */
  playing(isOn: boolean): void
  done(): void
  /** Pauses the narration, before a melody plays. */
  silenceReader(): void
  /** The child did something: idle help starts over. */
  activity(): void
  feedback(kind: 'good' | 'retry'): void
}

/**
 * What every game is given. The record is new on every render, so it never belongs into an
 * effect's inputs; its callbacks stay the same for the life of the step.
 */
export interface GameEnv {
  audio: GameAudio
  /** The pads of the pack's level and scale. */
  rows: PitchRow[]
  system: PitchSystemId
  /** Seconds of one grid square. */
  stepSec: number
  bpm: number
  isDone: boolean
  /** When the game plays its model by itself; nothing: only when asked. */
  autoPlayMs: number | undefined
  help: HelpLevel
  ctl: StepCtl
  /** The game is won. */
  onOk(): void
  /** A wrong answer, with what the mascot says to it. */
  onNo(text: string, picture?: ReactNode): void
}

export type GameKind = GameSpec['kind']
export type GameConfig<Kind extends GameKind> = Extract<GameSpec, { kind: Kind }>

export interface GameProps<Kind extends GameKind> {
  env: GameEnv
  config: GameConfig<Kind>
  /** The step's own tune; empty where it has none. */
  play: GameNote[]
  week: number
  pack: LessonPack
}
