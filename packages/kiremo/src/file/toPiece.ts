/*
 * Turns a file into a piece for editing. The value is canonicalized first, then its scale is
 * looked up, and the level is taken from the caller or inferred from the melody. Scale and level
 * decide which notes of the cut sections are kept, and the number of dropped ones is noted on the
 * piece. The extras hold what pieceToFile needs to write the file again.
 */
import {
  type CatalogScale,
  degreeOfPitch,
  FULL_CATALOG,
  type LevelId,
  levelRows,
  resolveScale,
} from '@tuvo/theory'
import { inferLevel } from '../piece/level'
import { countNotes, mapNoteLists } from '../piece/sections'
import type { Piece } from '../piece/types'
import { extrasOf, pickTracks } from './carried'
import { canonicalizeKiremoFile } from './read'
import type { KiremoFile } from './schema'
import { sectionsOf } from './windows'

export interface FileReading {
  id?: string
  level?: LevelId
}

/** At these levels every pitch may be written, on the scale or not. */
export function isFreeLevel(level: LevelId): boolean {
  return level === 'tamkoma' || level === 'yazar'
}

function catalogueScaleOf({ scale, pitch_system }: KiremoFile): CatalogScale {
  const found = resolveScale({ ...scale, system: pitch_system.type })
  // `includes` compares by identity, so a scale that was resolved to an object outside the
  // catalogue is refused, even if it looks alike.
  if (!FULL_CATALOG.scales.includes(found)) throw new RangeError(`Bilinmeyen dizi: ${found.id}`)
  return found
}

function levelOf(file: KiremoFile, scale: CatalogScale): LevelId {
  // Events without `p` tell nothing about the level and are passed over. A file without a melody
  // gives an empty list.
  const notes = (pickTracks(file.tracks).melody?.events ?? []).flatMap(({ p }) =>
    p === undefined ? [] : [{ p }],
  )
  const { pitch_system, time } = file
  return inferLevel(pitch_system.type, scale.id, file.scale.tonic, time.cycle_steps, notes)
}

/** Tells which pitches the piece takes: those of the scale that the level shows, if one was given. */
function pitchTest(scale: CatalogScale, tonic: number, level: LevelId, isLevelGiven: boolean) {
  if (isFreeLevel(level)) return () => true
  const rows = new Set(levelRows(level, scale, tonic).map((row) => row.p))
  // An inferred level comes from the melody alone, so its rows are not held against the notes: a
  // bass note outside them still passes if it is on the scale.
  return (p: number) => degreeOfPitch(p, scale, tonic).inScale && (!isLevelGiven || rows.has(p))
}

/** Fails on a value that breaks the format, or whose scale the catalogue does not hold. */
export function pieceFromFile(value: unknown, reading: FileReading = {}): Piece {
  const file = canonicalizeKiremoFile(value)
  const { meta, time } = file
  const { tonic } = file.scale
  const scale = catalogueScaleOf(file)
  const level = reading.level ?? levelOf(file, scale)
  const isTaken = pitchTest(scale, tonic, level, reading.level !== undefined)

  const { sections, order } = sectionsOf(file)
  const taken = mapNoteLists(sections, (notes) => notes.filter((note) => isTaken(note.p)))
  // With 40 notes before and 37 after, 3 are reported. Notes that sectionsOf left out are not part
  // of this count, since it starts from the finished sections.
  const skippedEvents = countNotes(sections) - countNotes(taken)
  const isStepTooFine = time.step_value === '1/12' || time.step_value === '1/24'
  // `order` has a first entry because sectionsOf yields at least one window, even without notes.
  // The last two spreads leave their keys off entirely when they do not apply.
  return {
    id: reading.id ?? 'piece-from-file',
    title: meta.title,
    authorCode: meta.author_code,
    level,
    pitchSystem: file.pitch_system.type,
    scaleId: scale.id,
    tonic,
    time: {
      stepValue: time.step_value,
      cycleSteps: time.cycle_steps,
      grouping: time.grouping,
      tempo: time.tempo,
      swing: time.swing,
    },
    sections: taken,
    order,
    current: order[0]!,
    extras: extrasOf(file),
    ...(isStepTooFine && { readOnly: true, readOnlyReason: 'unsupported-step-value' }),
    ...(skippedEvents > 0 && { skippedEvents }),
  }
}
