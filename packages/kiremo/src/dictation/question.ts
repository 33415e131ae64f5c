/*
 * Turns pieces and generated notes into dictation questions, checks questions against the
 * catalogue, and turns a question back into a piece that can be played. A question holds no tonic
 * and no velocities, so a piece must stand on its scale's default tonic to become one, and
 * velocities are filled in again for playing. Questions from a piece and from a stored set pass
 * the same validity check.
 */
import {
  cycleIdOfTime,
  DEFAULT_CATALOG,
  isMainLevel,
  levelRows,
  resolveScale,
  timeOfCycle,
} from '@tuvo/theory'
import { createPiece } from '../piece/create'
import { DEFAULT_VELOCITY } from '../piece/edit'
import { sortNotes } from '../piece/notes'
import type { Piece } from '../piece/types'
import type { DictationSettings } from './generate'
import {
  type DictationNote,
  type DictationQuestion,
  type DictationSet,
  MAX_QUESTION_NOTES,
  MAX_SET_ITEMS,
} from './set'

export type PieceQuestion =
  | { ok: true; question: DictationQuestion }
  | { ok: false; reason: 'level' | 'cycle' | 'tonic' | 'empty' | 'invalid' }

/**
 * Pitch and step together make the key. Two pitches on one step are no doubles, while two notes
 * that differ only in length are.
 */
function hasDoubles(notes: readonly DictationNote[]): boolean {
  return new Set(notes.map(({ p, step }) => `${p} ${step}`)).size < notes.length
}

/** Whether a question, wherever it comes from, can be played and answered. */
export function isValidDictationQuestion(question: DictationQuestion): boolean {
  const { level: levelId, scaleId, cycleId, notes } = question
  const level = DEFAULT_CATALOG.levels.find(({ id }) => id === levelId)
  const scale = DEFAULT_CATALOG.scales.find(({ id }) => id === scaleId)
  const cycle = DEFAULT_CATALOG.cycles.find(({ id }) => id === cycleId)
  if (!level || !scale?.degrees.length || !cycle || !isMainLevel(levelId)) return false
  // Being in the catalogue is not enough: the level itself must offer both the scale and the
  // cycle.
  const isOffered =
    level.scales.some(({ id }) => id === scaleId) && level.cycles.some(({ id }) => id === cycleId)
  const pitches = new Set(levelRows(level, scale).map((row) => row.p))
  // A note has to end within the cycle: with 8 steps, a note at step 6 may have length 2 but not
  // 3.
  const isPlayable = ({ p, step, len }: DictationNote) =>
    pitches.has(p) && step >= 0 && len >= 1 && step + len <= cycle.steps
  const hasRightSize = notes.length > 0 && notes.length <= MAX_QUESTION_NOTES
  return isOffered && hasRightSize && notes.every(isPlayable) && !hasDoubles(notes)
}

export function questionFromNotes(
  { level, scaleId, cycleId }: DictationSettings,
  notes: readonly DictationNote[],
): DictationQuestion {
  // Copies just these three fields, so that velocity, lyrics and other things a piece note may
  // carry don't get into the question.
  const plain = notes.map(({ p, step, len }) => ({ p, step, len }))
  return { level, scaleId, cycleId, notes: plain, scoreLength: false }
}

/** Makes a question of what a teacher wrote on the grid. */
export function questionFromPiece(piece: Piece, scoreLength: boolean): PieceQuestion {
  const { level, scaleId, tonic, time, sections, current } = piece
  if (!isMainLevel(level)) return { ok: false, reason: 'level' }
  const cycleId = cycleIdOfTime(time)
  if (!cycleId) return { ok: false, reason: 'cycle' }
  if (tonic !== resolveScale(scaleId).defaultTonic) return { ok: false, reason: 'tonic' }
  const pitches = new Set(levelRows(level, scaleId, tonic).map((row) => row.p))
  const melody = sections[current]?.melody ?? []
  // Notes off the level's rows are dropped before the count, so a melody made only of such notes
  // is refused as 'empty'.
  const notes = sortNotes(melody.filter((note) => pitches.has(note.p)))
  if (notes.length === 0) return { ok: false, reason: 'empty' }
  const question = { ...questionFromNotes({ level, scaleId, cycleId }, notes), scoreLength }
  // Catches what the steps above let through, such as too many notes or a note that runs past the
  // end of the cycle.
  return isValidDictationQuestion(question)
    ? { ok: true, question }
    : { ok: false, reason: 'invalid' }
}

export function playableSetItems(set: DictationSet): DictationQuestion[] {
  // The cut comes before the filter, so a question after the twelfth never takes the place of an
  // invalid one.
  return set.items.slice(0, MAX_SET_ITEMS).filter(isValidDictationQuestion)
}

export function emptyPieceFromSettings(
  { level, scaleId, cycleId }: DictationSettings,
  title: string,
): Piece {
  return createPiece({ title, level, scaleId, time: timeOfCycle(cycleId) })
}

/** What the child hears. */
export function targetPieceForQuestion(question: DictationQuestion): Piece {
  const notes = question.notes.map((note) => ({ ...note, vel: DEFAULT_VELOCITY }))
  // The whole question is one section, A, with an empty bass. It replaces the sections that
  // createPiece made.
  const sections = { A: { melody: sortNotes(notes), bass: [] } }
  return { ...emptyPieceFromSettings(question, 'Dikte hedefi'), sections }
}
