/*
 * Imports a MIDI file as a piece with one melody voice, or answers a refusal with a kind and a
 * message. `pieceFromMidi` checks size and frame first, reads the notes, and refuses unfit scales,
 * values out of range and overlapping notes. `placeNotes` then cuts the time line into cycles, one
 * per section, and counts what it leaves out. The draft finally goes through the piece file format
 * and back, so an imported piece meets the same reader as a piece file.
 */
import { type CatalogScale, degreeOfPitch, resolveScale } from '@tuvo/theory'
import { cutText } from '../cutText'
import { pieceToFile } from '../file/fromPiece'
import { pieceFromFile } from '../file/toPiece'
import { createPiece } from '../piece/create'
import { SECTION_LETTERS } from '../piece/sections'
import type { Piece, PieceSection } from '../piece/types'
import { type MidiFileContent, type MidiFileNote, midiStructureError, readMidiFile } from './read'

const MAX_BYTES = 2_000_000
const MAX_TITLE = 60
const MICROTONAL_CENTS = 1
/**
 * Division leaves tiny remainders, so a note counts as off the grid only beyond this part of a
 * step.
 */
const OFF_GRID_STEPS = 1e-6

export interface MidiImportStats {
  total: number
  imported: number
  outOfScale: number
  microtonal: number
  /** Beyond the fourth section. */
  overflow: number
  /** Imported, but moved onto a step. */
  offGrid: number
  /** Imported, but cut at the end of a section. */
  clipped: number
}

export type MidiImportWarning = 'time-signature' | 'tempo'

export interface MidiImportResult {
  piece: Piece
  stats: MidiImportStats
  warnings: MidiImportWarning[]
}

export interface MidiImportError {
  kind: 'too-large' | 'midi-invalid' | 'midi-polyphonic' | 'midi-empty'
  message: string
  stats?: MidiImportStats
}

export interface MidiImportChoice {
  id: string
  title: string
  scaleId: string
  tonic: number
}

type MidiOutcome = ({ ok: true } & MidiImportResult) | { ok: false; error: MidiImportError }

/**
 * `more` is spread last, so a caller can replace the default kind or add stats.
 */
function refuse(message: string, more: Partial<MidiImportError> = {}): MidiOutcome {
  return { ok: false, error: { kind: 'midi-invalid', message, ...more } }
}

const messageOf = (error: unknown, otherwise: string) =>
  (error instanceof Error && error.message) || otherwise

/** Whether a note begins while an earlier one still sounds. */
function isPolyphonic(notes: MidiFileNote[]): boolean {
  // The furthest end so far, which works only because the notes come sorted by start. After a note
  // at step 0 with length 4, one at step 4 is fine and one at step 3 overlaps.
  let end = 0
  return notes.some(({ step, len }) => {
    const overlaps = step < end
    end = Math.max(end, step + len)
    return overlaps
  })
}

function cycleOf({ timeSignature: { num, den } }: MidiFileContent): number | undefined {
  // Steps are sixteenths, four to a quarter: 3/4 gives 12 steps, while 6/8 gives undefined and
  // leaves the choice to the caller.
  return den === 4 && num >= 1 && num <= 16 ? num * 4 : undefined
}

/** Sorts the notes into sections; what does not fit is counted and left out, never moved. */
function placeNotes(content: MidiFileContent, scale: CatalogScale, tonic: number, cycle: number) {
  const stats: MidiImportStats = {
    total: content.notes.length,
    imported: 0,
    outOfScale: 0,
    microtonal: 0,
    overflow: 0,
    offGrid: 0,
    clipped: 0,
  }
  const sections: PieceSection[] = []
  for (const { midiNote, velocity, startTick, step, len, bendCents } of content.notes) {
    // A note is counted under the first reason that applies, so imported, outOfScale, microtonal
    // and overflow add up to total. The counts offGrid and clipped are parts of imported.
    if (Math.abs(bendCents) > MICROTONAL_CENTS) stats.microtonal += 1
    else if (!degreeOfPitch(midiNote, scale, tonic).inScale) stats.outOfScale += 1
    else if (step >= SECTION_LETTERS.length * cycle) stats.overflow += 1
    else {
      // With a cycle of 16, step 37 falls in the third section (index 2) at step 5.
      const index = Math.floor(step / cycle)
      const start = step - index * cycle
      // Also fills the gap before a later note, so a silent cycle stays as an empty section and
      // the music keeps its timing.
      while (sections.length <= index) sections.push({ melody: [], bass: [] })
      // A note at step 14 of 16 with length 4 keeps 2; the rest is not carried into the next
      // section.
      const fitting = Math.min(len, cycle - start)
      sections[index]!.melody.push({ p: midiNote, step: start, len: fitting, vel: velocity })
      stats.imported += 1
      if (fitting < len) stats.clipped += 1
      if (Math.abs(startTick / (content.tpqn / 4) - step) > OFF_GRID_STEPS) stats.offGrid += 1
    }
  }
  return { sections, stats }
}

/** Makes a one-voice melody in the chosen scale of a MIDI file, and tells what it had to leave out. */
export function pieceFromMidi(bytes: Uint8Array, choice: MidiImportChoice): MidiOutcome {
  // Tested before anything is parsed, so a huge file costs no reading.
  if (bytes.length > MAX_BYTES) return refuse('MIDI dosyası çok büyük', { kind: 'too-large' })
  const fault = midiStructureError(bytes)
  if (fault) return refuse(fault)
  let content: MidiFileContent
  try {
    content = readMidiFile(bytes)
  } catch (error) {
    return refuse(messageOf(error, 'MIDI okunamadı'))
  }
  const scale = resolveScale(choice.scaleId)
  if (scale.system !== 'edo12') return refuse('MIDI yalnız 12 sesli dizilere alınır')
  if (content.notes.some(({ midiNote, velocity }) => midiNote > 127 || velocity > 127))
    return refuse('MIDI nota verisi geçersiz (0-127 dışı değer)')
  // Looks at the notes of all tracks together, including those that `placeNotes` would leave out.
  if (isPolyphonic(content.notes))
    return refuse('Aynı anda birden çok nota çalıyor; yalnız tek sesli ezgi içe alınır', {
      kind: 'midi-polyphonic',
    })

  const cycleSteps = cycleOf(content) ?? 16
  const { sections, stats } = placeNotes(content, scale, choice.tonic, cycleSteps)
  // The stats go along with the refusal, so the caller can tell why nothing was left.
  if (stats.imported === 0)
    return refuse('İçe alınabilecek nota yok', { kind: 'midi-empty', stats })

  const wantedBpm = Math.round(content.quarterBpm)
  // Kept within 20 to 400. A tempo warning is given only when this limit changes the rounded
  // value, not for the rounding itself.
  const bpm = Math.min(400, Math.max(20, wantedBpm))
  const warnings: MidiImportWarning[] = []
  if (cycleOf(content) === undefined) warnings.push('time-signature')
  if (bpm !== wantedBpm) warnings.push('tempo')

  const letters = SECTION_LETTERS.slice(0, sections.length)
  // The cycle is a multiple of 4 here, so the groups fill it exactly: 12 steps give [4, 4, 4].
  const grouping = new Array<number>(cycleSteps / 4).fill(4)
  // The spread comes first: `createPiece` fills in the defaults, and its single empty section is
  // then replaced by the imported ones.
  const draft: Piece = {
    ...createPiece({
      id: choice.id,
      title: cutText(choice.title.trim(), MAX_TITLE),
      scaleId: choice.scaleId,
      tonic: choice.tonic,
      time: { stepValue: '1/16', cycleSteps, grouping, tempo: { bpm, per: '1/4' }, swing: 0 },
    }),
    sections: Object.fromEntries(letters.map((letter, i) => [letter, sections[i]])),
    order: letters,
    current: letters[0]!,
  }
  try {
    // The reader of piece files infers the level from the notes.
    const piece = pieceFromFile(pieceToFile(draft), { id: choice.id })
    return { ok: true, piece, stats, warnings }
  } catch (error) {
    return refuse(messageOf(error, 'MIDI parçaya çevrilemedi'))
  }
}
