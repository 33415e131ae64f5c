import { type Piece, type SectionLetter, sortNotes } from '@tuvo/kiremo'
import { type DegreeNote, STARTER_TUNES } from '@tuvo/lessons'
import type { PitchRow } from '@tuvo/theory'
import type { Translate } from '../../i18n'
import { parseLessonPieceId } from '../compose/drafts'
import { melodyDegrees } from '../compose/melody'
import type { YolTune } from '../tunes/tunes'

/** A stone with the rest before it, in grid squares. */
export interface TimedStone extends DegreeNote {
  gap: number
}

/** A tune by its stones alone (8 is the upper home), and the same stones in time. */
export interface TimedTune {
  notes: number[]
  timed: TimedStone[]
}

type StarterId = keyof typeof STARTER_TUNES

export interface TunePoolItem extends TimedTune {
  id: string
  kind: 'piece' | 'tune' | 'starter'
  /** The group in which it is shown. */
  source: 'lesson' | 'saved' | 'starter'
  /** Its number in that group, from 1. */
  n: number
  /** The title of a saved piece. */
  title?: string
  piece?: Piece
  /** The week in which a tune was played for Zunu. */
  week?: number
  starterId?: StarterId
  /** The step a lesson piece comes from. */
  lessonRank?: number
}

type Unnumbered = Omit<TunePoolItem, 'n'>

export interface TunePoolRequest {
  week: number
  /** What the child made in this week's lesson comes first, as a group of its own. */
  fromLesson?: boolean
  /** "saved" sorts the lesson's pieces by their steps. */
  order?: string
  rows: PitchRow[]
  /** Whether every other saved piece is offered too. */
  otherPieces?: boolean
}

/** Puts the tune for Zunu behind all pieces of the lesson, as it is played at the end. */
const LESSON_TUNE_RANK = 1000

export function toTimedTune(notes: number[]): TimedTune {
  return { notes, timed: notes.map((d) => ({ d, len: 1, gap: 0 })) }
}

/** The tunes that everybody has. */
export const starterTunes = (Object.keys(STARTER_TUNES) as StarterId[]).map(
  (starterId, index): TunePoolItem => ({
    id: `starter-${starterId}`,
    kind: 'starter',
    source: 'starter',
    n: index + 1,
    starterId,
    ...toTimedTune(STARTER_TUNES[starterId]),
  }),
)

/** Every section once: those that are played, and the one that is open. */
function sectionsOf({ order, current }: Piece): SectionLetter[] {
  return [...new Set([...order, current])]
}

/** A section's melody as stones with their steps; notes without a row in the game are left out. */
export function sectionStones(piece: Piece, letter: SectionLetter, rows: PitchRow[]) {
  const melody = sortNotes(piece.sections[letter]?.melody ?? [])
  const degrees = melodyDegrees(melody, rows)
  return melody
    .map(({ step, len }, index) => ({ d: degrees[index], len, step }))
    .filter(({ d }) => d > 0)
}

/** A piece's melody as stones. */
export function pieceToTimedTune(piece: Piece, rows: PitchRow[]): TimedTune {
  const stones = sectionsOf(piece).flatMap((letter, index) =>
    sectionStones(piece, letter, rows).map(({ d, len, step }) => ({
      d,
      len,
      start: index * piece.time.cycleSteps + step,
    })),
  )
  let end = stones[0]?.start ?? 0
  const timed = stones.map(({ d, len, start }) => {
    const gap = Math.max(0, start - end)
    end = Math.max(end, start + len)
    return { d, len, gap }
  })
  return { notes: timed.map(({ d }) => d), timed }
}

function numbered(items: Unnumbered[]): TunePoolItem[] {
  const counts = { lesson: 0, saved: 0, starter: 0 }
  return items.map((item) => ({ ...item, n: ++counts[item.source] }))
}

/** All tunes that a game of this week can offer, the child's own first. */
export function buildTunePool({
  week,
  fromLesson = false,
  order,
  rows,
  otherPieces = false,
  pieces,
  tunes,
}: TunePoolRequest & { pieces: Piece[]; tunes: YolTune[] }): TunePoolItem[] {
  const ownPieces = pieces.map((piece): Unnumbered => {
    const lessonRank = parseLessonPieceId(piece.id, week)
    return {
      id: `piece-${piece.id}`,
      kind: 'piece',
      source: lessonRank === undefined ? 'saved' : 'lesson',
      title: piece.title,
      piece,
      lessonRank,
      ...pieceToTimedTune(piece, rows),
    }
  })
  const ownTunes = [...tunes].reverse().map((tune): Unnumbered => {
    const isLesson = fromLesson && tune.week === week
    return {
      id: `tune-${tune.at}`,
      kind: 'tune',
      source: isLesson ? 'lesson' : 'saved',
      week: tune.week,
      lessonRank: isLesson ? LESSON_TUNE_RANK : undefined,
      ...toTimedTune(tune.notes),
    }
  })
  const isOfLesson = ({ source }: Unnumbered) => source === 'lesson'
  const isSaved = ({ source }: Unnumbered) => source === 'saved'

  const lessonPieces = ownPieces.filter(isOfLesson)
  if (order === 'saved') lessonPieces.sort((a, b) => (a.lessonRank ?? 0) - (b.lessonRank ?? 0))
  const fromThisLesson = fromLesson ? [...lessonPieces, ...ownTunes.filter(isOfLesson)] : []
  const lessonAsSaved = lessonPieces.map((item): Unnumbered => ({ ...item, source: 'saved' }))
  const savedPieces = [...(fromLesson ? [] : lessonAsSaved), ...ownPieces.filter(isSaved)]
  const saved = [...ownTunes.filter(isSaved), ...(otherPieces ? savedPieces : [])]
  return [...numbered([...fromThisLesson, ...saved]), ...starterTunes]
}

interface Playable {
  minNotes: number
  /** Longer tunes are cut to this length. */
  maxNotes: number
  /** Starters fill up to this number; all of the child's own tunes stay. */
  want: number
  maxOwn?: number
  playable(degree: number): boolean
}

/** The tunes that a game can play, each only once. */
export function pickPlayableTunes(
  items: TunePoolItem[],
  { minNotes, maxNotes, want, maxOwn = Number.POSITIVE_INFINITY, playable }: Playable,
): TunePoolItem[] {
  const taken = new Set<string>()
  const fitting = items
    .map((item) => ({
      ...item,
      notes: item.notes.slice(0, maxNotes),
      timed: item.timed.slice(0, maxNotes),
    }))
    .filter(({ notes }) => {
      const sequence = notes.join()
      if (notes.length < minNotes || !notes.every(playable) || taken.has(sequence)) return false
      taken.add(sequence)
      return true
    })
  const own = fitting.filter(({ kind }) => kind !== 'starter').slice(0, maxOwn)
  const starters = fitting.filter(({ kind }) => kind === 'starter')
  return [...own, ...starters.slice(0, Math.max(0, want - own.length))]
}

export function tuneItemLabel(t: Translate, item: TunePoolItem): string {
  if (item.source === 'lesson') return t('e4f.own.lessonN', { n: item.n })
  if (item.kind === 'starter') return t(`e2b.stage.starters.${item.starterId ?? 'walk'}`)
  if (item.kind === 'tune') return t('e2b.stage.tuneOf', { n: item.week })
  return item.title ?? ''
}

export function tuneSourceLabel(t: Translate, { source }: TunePoolItem): string {
  return t(`e4f.own.${source}`)
}

/** A choice of several tunes offers at least this many. */
export const MIN_TUNE_CHOICES = 3

export function padWithStarters(
  own: TunePoolItem[],
  starters: TunePoolItem[],
  count: number,
): TunePoolItem[] {
  const missing = Math.max(count, MIN_TUNE_CHOICES) - own.length
  return [...own, ...starters.slice(0, Math.max(0, missing))]
}

/** Takes a tune back, or takes it up while there is room. */
export function toggleTuneChoice(chosen: string[], id: string, cap: number): string[] {
  if (chosen.includes(id)) return chosen.filter((each) => each !== id)
  return chosen.length < cap ? [...chosen, id] : chosen
}

export function isChoiceComplete(chosen: string[], count: number): boolean {
  return chosen.length === count
}
