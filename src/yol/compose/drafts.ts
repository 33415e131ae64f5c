import { isUsablePiece, newPieceId, type Piece, pieceHasNotes } from '@tuvo/kiremo'
import { type GridCheck, isGridCheck, type LessonPack, type PackStep } from '@tuvo/lessons'
import { cycleIdOfTime } from '@tuvo/theory'
import { forget, KEPT, keep, keptKeys, onLaidOut, readKept } from '../../drawer'
import { storePiece } from '../../library'
import { isRecord } from '../../platform'

// The compose steps of a lesson that go on with the same piece are a chain. Each chain has its own
// record, so a child who looks back at another chain finds both pieces.

interface LessonPieceDraft {
  v: 1
  /** The chain of the step that wrote it. */
  chain: string
  piece: Piece
}

const keyOf = (chainKey: string) => KEPT.lessonPiece + chainKey

export function lessonIdFor(week: number, isHomework: boolean): string {
  return `h${String(week).padStart(2, '0')}${isHomework ? '-odev' : ''}`
}

/** The lesson id for a step that a class plays. Each such step has a piece of its own. */
export const guestLessonId = (week: number, stepIndex: number) =>
  `${lessonIdFor(week, false)}-sinif-${stepIndex}`

/** A fresh step begins a piece of its own, the others continue the lesson's. */
export function chainKeyFor(lessonId: string, isFresh: boolean, stepIndex: number): string {
  return isFresh ? `${lessonId}-s${stepIndex}` : lessonId
}

/** The library id under which a lesson's piece is saved. */
export const lessonPieceId = (chainKey: string) => `ders-${chainKey}`

/**
 * The step in which the chain of a saved lesson piece begins; 0 for the lesson's first chain.
 * Nothing for other pieces.
 */
export function parseLessonPieceId(libraryId: string, week: number): number | undefined {
  const found = libraryId.match(/^ders-h(\d+)(?:-s(\d+))?$/)
  return found && Number(found[1]) === week ? Number(found[2] ?? 0) : undefined
}

/** The pack, or the way pieces are kept, may have changed since the draft was written. */
function draftFitsPack(piece: unknown, { level, scaleId, cycleId }: LessonPack): piece is Piece {
  return (
    isUsablePiece(piece) &&
    piece.level === level &&
    piece.scaleId === scaleId &&
    cycleIdOfTime(piece.time) === cycleId
  )
}

/**
 * What the child has written so far. A piece that doesn't fit a newer version of the lesson goes to
 * the library.
 */
export function readLessonPieceDraft(
  lessonId: string,
  chainKey: string,
  pack: LessonPack,
): Piece | undefined {
  // All chains of a lesson once shared its record.
  const draft = readKept(keyOf(chainKey)) ?? readKept(keyOf(lessonId))
  if (!isRecord(draft) || draft.v !== 1 || draft.chain !== chainKey) return undefined
  if (draftFitsPack(draft.piece, pack)) return draft.piece
  moveToLibrary(chainKey, draft.piece)
  return undefined
}

/**
 * The draft stays until the next one replaces it, as the browser may be killed before the library
 * has the piece.
 */
function moveToLibrary(chainKey: string, piece: unknown): void {
  if (!isUsablePiece(piece) || !pieceHasNotes(piece)) return
  const id = `${lessonPieceId(chainKey)}-${newPieceId()}`
  void storePiece({ ...piece, id }, 'Ders parçası kaydedilemedi:')
}

export function writeLessonPieceDraft(chainKey: string, piece: Piece): void {
  const draft: LessonPieceDraft = { v: 1, chain: chainKey, piece }
  keep(keyOf(chainKey), draft, true)
}

/**
 * Calls `readAgain` when another state of the piece was found in the database, and `writeDown` just
 * before.
 */
export const onLessonPieceFound = (
  chainKey: string,
  readAgain: () => void,
  writeDown: () => void,
) => onLaidOut(keyOf(chainKey), { readAgain, writeDown })

/** Forgets the pieces of all chains of a lesson. */
export function clearLessonPieceDrafts(lessonId: string): void {
  const lesson = keyOf(lessonId)
  const isOfLesson = (key: string) => /^(-s\d+)?$/.test(key.slice(lesson.length))
  keptKeys(lesson).filter(isOfLesson).forEach(forget)
}

type ComposeStep = Extract<PackStep, { kind: 'task' }>

function isComposeStep(step: PackStep | undefined): step is ComposeStep {
  return step?.kind === 'task' && (step.tool === 'grid' || step.tool === 'dizek')
}

function gridCheckOf({ check }: ComposeStep): GridCheck {
  return check && isGridCheck(check) ? check : {}
}

const signatureOf = ({ saved: _saved, fresh: _fresh, ...rules }: GridCheck) => JSON.stringify(rules)

/**
 * Whether the step goes on with the piece of the step before, but asks something new of it: then
 * the piece has to change before it can pass.
 */
export function needsEditFromPrevious(steps: PackStep[], index: number): boolean {
  const step = steps[index]
  if (!isComposeStep(step) || !step.check) return false
  const previous = steps
    .slice(0, index)
    .reverse()
    .filter(isComposeStep)
    .find(({ homework }) => homework === step.homework)
  if (!previous) return false
  const [before, now] = [gridCheckOf(previous), gridCheckOf(step)]
  return !before.fresh && !now.fresh && signatureOf(before) !== signatureOf(now)
}
