import {
  degreesOf,
  type GameNote,
  type LessonPack,
  stepsWithoutHomework,
  type TaskStep,
} from '@tuvo/lessons'

const MOST_NOTES = 4
const FEWEST_NOTES = 2

/** A short tune of last week. */
export interface RecallMaterial {
  week: number
  /** The tune, with the rests between its notes. */
  play: GameNote[]
  /** The degrees to play, in their order. */
  target: number[]
}

const isSounding = (degree: number) => degree !== 0

/** Tunes to listen to come first, then tunes to play. */
function orderOf({ tool }: TaskStep): number {
  return tool === 'listen' ? 0 : tool === 'pad' ? 1 : 2
}

/** The beginning of a tune, with no more than the notes that a child can remember. */
function shorten(play: GameNote[]): GameNote[] {
  const sounding = degreesOf(play).flatMap((degree, index) => (isSounding(degree) ? [index] : []))
  return play.slice(0, Math.max(-1, ...sounding.slice(0, MOST_NOTES)) + 1)
}

export function pickRecallMaterial(pack: LessonPack | undefined): RecallMaterial | undefined {
  if (!pack) return undefined
  const tunes = stepsWithoutHomework(pack)
    .filter((step) => step.kind === 'task')
    .sort((a, b) => orderOf(a) - orderOf(b))
    .map((step) => shorten(step.play ?? []))
    .map((play) => ({ week: pack.week, play, target: degreesOf(play).filter(isSounding) }))
  return tunes.find(({ target }) => target.length >= FEWEST_NOTES)
}

interface RecallQuestion {
  week: number
  homework: boolean
  /** Whether the player does things by itself. */
  enabled: boolean
  /** The player was opened at a step. */
  deepLinked: boolean
  /** The pack's field: "ders" means that the lesson begins without last week's tune. */
  hatirla: LessonPack['hatirla']
  material: RecallMaterial | undefined
}

/** Whether a lesson begins with last week's tune. */
export function shouldShowRecall(question: RecallQuestion): boolean {
  const { week, homework, enabled, deepLinked, hatirla, material } = question
  return (
    week >= 2 && !homework && enabled && !deepLinked && hatirla !== 'ders' && material !== undefined
  )
}
