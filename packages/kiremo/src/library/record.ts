import { LEVEL_IDS, type LevelId } from '@tuvo/theory'
import * as z from '@tuvo/theory/zod'
import { pieceToFile } from '../file/fromPiece'
import type { KiremoFile } from '../file/schema'
import { pieceFromFile } from '../file/toPiece'
import { withoutOverlaps } from '../piece/notes'
import { countNotes, MAX_ORDER_LENGTH, mapNoteLists, SECTION_LETTERS } from '../piece/sections'
import type { Piece, SectionLetter } from '../piece/types'

/**
 * A piece as the library keeps it. `file` holds what is played; `editor` holds the sections as the
 * child left them, also those that are hidden or not played.
 */
export interface LibraryRecord {
  id: string
  title: string
  authorCode: string | null
  /** Milliseconds since 1970. */
  updatedAt: number
  file: KiremoFile
  editor: Pick<Piece, 'level' | 'current' | 'order' | 'sections'>
  /** A lesson has written it and nobody has changed it since, so the lesson may replace it. */
  byLesson?: true
  /**
   * The record is unsaved work, put aside when another window's took its place. In the window where
   * it was made, the piece has this id.
   */
  draftOf?: string
}

export interface PieceSummary {
  id: string
  title: string
  authorCode: string | null
  updatedAt: number
  level: LevelId
  order: SectionLetter[]
  noteCount: number
}

const storedNote = z.object({
  p: z.int(),
  step: z.int().check(z.gte(0)),
  len: z.int().check(z.gte(1)),
  vel: z.number().check(z.gte(0), z.lte(127)),
  art: z.optional(z.array(z.string())),
  lyric: z.optional(z.string()),
  fine_cents: z.optional(z.number()),
  spell: z.optional(z.string()),
  extras: z.optional(z.record(z.string(), z.unknown())),
})

const storedSection = z.object({ melody: z.array(storedNote), bass: z.array(storedNote) })

const sectionLetter = z.enum(SECTION_LETTERS)

const storedRecord = z.object({
  id: z.string().check(z.minLength(1)),
  title: z.string(),
  authorCode: z.nullable(z.string()),
  updatedAt: z.number(),
  file: z.unknown(),
  editor: z.object({
    level: z.enum(LEVEL_IDS),
    current: sectionLetter,
    order: z.array(sectionLetter).check(z.minLength(1), z.maxLength(MAX_ORDER_LENGTH)),
    sections: z.record(z.string(), storedSection),
  }),
})

/** Fails for a piece that the file format refuses. */
export function buildLibraryRecord(piece: Piece, updatedAt: number): LibraryRecord {
  const { id, title, authorCode, level, current, order, sections } = piece
  const editor = { level, current, order, sections }
  return { id, title, authorCode, updatedAt, file: pieceToFile(piece), editor }
}

/** A stored record as it is, or null when it isn't one. */
export function readLibraryRecord(value: unknown): LibraryRecord | null {
  return storedRecord.safeParse(value).success ? (value as LibraryRecord) : null
}

export function summarizeLibraryRecord(value: unknown): PieceSummary | null {
  const { data } = storedRecord.safeParse(value)
  if (!data) return null
  const { id, title, authorCode, updatedAt } = data
  const { level, order, sections } = data.editor
  return { id, title, authorCode, updatedAt, level, order, noteCount: countNotes(sections) }
}

/** The editor's sections win over those of the file. */
function withEditorSections(piece: Piece, editor: LibraryRecord['editor']): Piece {
  const letters = SECTION_LETTERS.filter((letter) => editor.sections[letter])
  if (letters.length === 0) return piece
  const kept = Object.fromEntries(letters.map((letter) => [letter, editor.sections[letter]]))
  // Older programs took overlapping notes over from files.
  const sections = mapNoteLists(kept, withoutOverlaps)
  const order = editor.order.filter((letter) => letters.includes(letter))
  const current = letters.includes(editor.current) ? editor.current : letters[0]!
  return { ...piece, sections, order: order.length > 0 ? order : [current], current }
}

export function pieceFromLibraryRecord(value: unknown): Piece | null {
  const { data } = storedRecord.safeParse(value)
  if (!data) return null
  const { id, file, editor } = data
  try {
    return withEditorSections(pieceFromFile(file, { id, level: editor.level }), editor)
  } catch {
    return null
  }
}
