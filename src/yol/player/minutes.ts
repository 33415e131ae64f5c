import {
  gameMinutes,
  type LessonPack,
  type PackStep,
  type StepKind,
  stepsWithoutHomework,
} from '@tuvo/lessons'
import type { IkonKey } from '../../components/ikon'
import { iconOfKind } from '../scene/SahneIkon'

const TOOL_MINUTES = {
  listen: 0.4,
  pad: 0.5,
  grid: 2.5,
  dizek: 2.5,
  dictation: 2,
  body: 0.5,
  class: 0.5,
}
const READ_MINUTES = 0.4
const ASK_MINUTES = 0.7
const KIND_MINUTES = { home_game: 1.5, example: 0.7, dictation_set: 2 }

const UNKNOWN_GAME_MINUTES = 1.5

export function estimateStepMinutes(step: PackStep): number {
  if (step.olcum) return step.olcum
  if (step.kind !== 'task') return KIND_MINUTES[step.kind]
  if (step.tool === 'game') return step.game ? gameMinutes(step.game) : UNKNOWN_GAME_MINUTES
  if (step.tool === 'listen' && step.ask) return ASK_MINUTES
  return step.tool ? TOOL_MINUTES[step.tool] : READ_MINUTES
}

/** Whole minutes, at least one. */
export function atLeastOneMinute(minutes: number): number {
  return Math.max(1, Math.round(minutes))
}

/** The length of the week's lesson, without its homework. */
export function weekMinutes(pack: LessonPack): number {
  const minutes = stepsWithoutHomework(pack).reduce(
    (sum, step) => sum + estimateStepMinutes(step),
    0,
  )
  return minutes > 0 ? atLeastOneMinute(minutes) : 0
}

/** The moves of a lesson, each with the icons of the steps that belong to it. */
const moves = [
  { id: 'tanis', icons: [] },
  { id: 'duy', icons: ['duy', 'kulak', 'dinle'] },
  { id: 'cal', icons: ['pad', 'ritim', 'kur', 'nota'] },
  { id: 'yaz', icons: ['yazi', 'yaz', 'ciz'] },
  { id: 'goster', icons: ['sahne', 'ev', 'kivilcim', 'yildiz'] },
] as const satisfies { id: string; icons: IkonKey[] }[]

export type MoveId = (typeof moves)[number]['id']

/** The move that a step's icon belongs to. All others are something to get to know. */
function moveOf(kind: StepKind): MoveId {
  const icon = iconOfKind(kind)
  return moves.find(({ icons }) => icons.some((own) => own === icon))?.id ?? 'tanis'
}

export interface Move {
  id: MoveId
  minutes: number
}

/** The moves that occur, in their order, each with the minutes of all its steps. */
export function groupStepMoves(steps: { kind: StepKind; minutes: number }[]): Move[] {
  return moves.flatMap(({ id }) => {
    const own = steps.filter(({ kind }) => moveOf(kind) === id)
    const minutes = own.reduce((sum, step) => sum + step.minutes, 0)
    return own.length > 0 ? [{ id, minutes }] : []
  })
}
