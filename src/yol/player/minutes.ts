import {
  type GameKind,
  type GameSpec,
  type LessonPack,
  type LeveledGameKind,
  levelMinutes,
  type PackStep,
  type StepKind,
  stepsWithoutHomework,
} from '@tuvo/lessons'
import { type IkonKey, SAHNE_IKON } from '../../components/ikon'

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

/** Games that aren't played in levels. */
type PlainGameKind = Exclude<GameKind, LeveledGameKind>
const GAME_MINUTES: Record<PlainGameKind, number> = {
  echo: 1.3,
  rhythm: 1.5,
  jigsaw: 2,
  spot: 1,
  layers: 3,
  form: 3,
  beat: 2.5,
  stage: 3.5,
  rain: 2.5,
  maze: 3,
  gap: 2,
  freeze: 2,
  tempo: 2,
  duet: 2.5,
  draw: 2,
  dice: 3,
  ladder: 1.5,
  pairs: 2.5,
  paint: 2.5,
  swell: 2.5,
  mirror: 3,
  glide: 2,
  conduct: 2.5,
  tower: 2.5,
  story: 4,
  pattern: 3,
  canon: 3,
  clap: 2.5,
}
const UNKNOWN_GAME_MINUTES = 1.5

const isPlainGame = (kind: GameKind): kind is PlainGameKind => kind in GAME_MINUTES

function gameMinutes(game: GameSpec | undefined): number {
  if (!game) return UNKNOWN_GAME_MINUTES
  if (isPlainGame(game.kind)) return GAME_MINUTES[game.kind]
  const levels = 'levels' in game ? game.levels?.length : undefined
  return levelMinutes(game.kind, levels) ?? UNKNOWN_GAME_MINUTES
}

export function estimateStepMinutes(step: PackStep): number {
  if (step.olcum) return step.olcum
  if (step.kind !== 'task') return KIND_MINUTES[step.kind]
  if (step.tool === 'game') return gameMinutes(step.game)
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

/** What isn't told by its icon is something to get to know. */
function moveOf(kind: StepKind): MoveId {
  const icon = SAHNE_IKON[kind]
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
