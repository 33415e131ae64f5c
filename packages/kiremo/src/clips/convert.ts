/*
 * Turns Korvo clips into a piece, together with a report of what was changed or left out. The keys
 * first suggest a scale and tonic, which the caller's reading may override, and the grid gives the
 * step length and cycle. Each note of the first two tracks is then placed by itself as a
 * PlacedNote that carries its own flags. Statistics, losses and sections are all drawn from that
 * one list, so the counts and the music rest on the same placements.
 */
import { type CatalogScale, degreeOfPitch, type LevelId, resolveScale } from '@tuvo/theory'
import { createPiece, emptySection } from '../piece/create'
import { withoutOverlaps } from '../piece/notes'
import { mapNoteLists, SECTION_LETTERS } from '../piece/sections'
import type { NoteList, Piece, PieceNote, SectionLetter } from '../piece/types'
import { type ClipsGrid, gridForClips } from './grid'
import type { ClipNote, KorvoClips } from './read'
import { type ScaleSuggestion, suggestScale } from './suggest'

/**
 * What the caller has already decided. A scale or tonic left out comes from the suggestion, and a
 * level left out depends on whether notes fall outside the scale.
 */
export interface ClipsReading {
  id?: string
  title?: string
  scaleId?: string
  tonic?: number
  level?: LevelId
}

export interface ClipsStats {
  imported: number
  outOfScale: number
  offGrid: number
  /** Notes that lie beyond the fourth section. */
  overflow: number
  /** Notes cut at the end of their section. */
  clipped: number
  komaMapped: number
}

export interface ClipsImport {
  piece: Piece
  suggestion: ScaleSuggestion
  /** Whether the scale was chosen, not suggested. */
  confirmed: boolean
  /** What the piece could not take over, in words. */
  losses: string[]
  stats: ClipsStats
}

interface PlacedNote {
  list: NoteList
  /** A note beyond the last section has none. */
  letter: SectionLetter | undefined
  note: PieceNote
  isOffGrid: boolean
  isClipped: boolean
  isOutOfScale: boolean
}

/**
 * The place in this list is the number of the track, and its length is how many tracks are taken.
 */
const listOfTrack: NoteList[] = ['melody', 'bass']
/**
 * Dividing ticks may leave a tiny remainder; without this allowance a note on the grid could be
 * counted as rounded.
 */
const ROUNDING_ERROR = 0.000001

/** The nearest comma, counted from G4. */
export function midiToKoma(key: number): number {
  // An octave is 53 commas for 12 keys: 79 gives 53, 69 gives 9 (from 8.83), and keys below G4
  // turn negative.
  return Math.round(((key - 67) * 53) / 12)
}

/**
 * Puts one note on the grid. Song step 35 in a cycle of 16 is step 3 of the third section.
 * Velocity goes from 0–1 to 1–127, so even a silent note keeps 1.
 */
function placeClipNote(
  source: ClipNote,
  clipStart: number,
  list: NoteList,
  { time: { cycleSteps }, toSteps }: ClipsGrid,
  scale: CatalogScale,
  tonic: number,
): PlacedNote {
  // The clip's start is added before rounding, so the note is rounded once, by its place in the
  // song.
  const exactStep = toSteps(clipStart + source.startTick)
  const songStep = Math.round(exactStep)
  const step = songStep % cycleSteps
  // A note shorter than half a step would round to no length at all, hence the least of 1.
  const len = Math.max(1, Math.round(toSteps(source.durationTicks)))
  const p = scale.system === 'edo53' ? midiToKoma(source.pitch) : source.pitch
  // Judged after the conversion, because p must be in the same unit as the scale: commas or keys.
  const isOutOfScale = !degreeOfPitch(p, scale, tonic).inScale
  return {
    list,
    letter: SECTION_LETTERS[Math.floor(songStep / cycleSteps)],
    note: {
      p,
      step,
      len: Math.min(len, cycleSteps - step),
      vel: Math.min(127, Math.max(1, Math.round(source.velocity * 127))),
      ...(isOutOfScale && { extras: { outOfScale: true } }),
    },
    isOffGrid: Math.abs(exactStep - songStep) > ROUNDING_ERROR,
    isClipped: len > cycleSteps - step,
    isOutOfScale,
  }
}

/**
 * Notes beyond the last section count as overflow and are left out of the other figures, except
 * offGrid, which looks at all placed notes.
 */
function statsOf(placed: readonly PlacedNote[], isInKomas: boolean): ClipsStats {
  const taken = placed.filter(({ letter }) => letter)
  return {
    imported: taken.length,
    outOfScale: taken.filter(({ isOutOfScale }) => isOutOfScale).length,
    offGrid: placed.filter(({ isOffGrid }) => isOffGrid).length,
    overflow: placed.length - taken.length,
    clipped: taken.filter(({ isClipped }) => isClipped).length,
    komaMapped: isInKomas ? taken.length : 0,
  }
}

function lossesOf(stats: ClipsStats, trackCount: number): string[] {
  const counted: [number, string][] = [
    [trackCount - listOfTrack.length, 'iz aktarılmadı (yalnız ilk iki iz ezgi ve basa alınır)'],
    [stats.offGrid, 'nota ızgaraya yuvarlandı'],
    [stats.clipped, 'nota bölüm sınırında kesildi'],
    [stats.overflow, 'nota 4 bölüm sonrasına sığmadı'],
    [stats.komaMapped, "nota en yakın komaya yuvarlandı (koma bilgisi Korvo'da yok)"],
    [stats.outOfScale, 'dizi dışı nota gri taş olarak eklendi'],
  ]
  // Drops what didn't happen. With a single track the first count is -1, so the test is for more
  // than zero, not for unequal to it.
  return counted.flatMap(([count, text]) => (count > 0 ? [`${count} ${text}`] : []))
}

/** The sections that received notes; an empty one where none did. */
function sectionsOf(placed: readonly PlacedNote[]): Pick<Piece, 'sections' | 'order' | 'current'> {
  const sections: Piece['sections'] = {}
  for (const { letter, list, note } of placed) {
    if (!letter) continue
    sections[letter] ??= emptySection()
    sections[letter][list].push(note)
  }
  // Follows the alphabet of the sections, not the order in which notes arrived, as the bass is
  // placed after the whole melody.
  const order = SECTION_LETTERS.filter((letter) => sections[letter])
  if (order.length === 0) return { sections: { A: emptySection() }, order: ['A'], current: 'A' }
  return { sections: mapNoteLists(sections, withoutOverlaps), order, current: order[0]! }
}

/** Takes the first two tracks as melody and bass. Never fails: what does not fit is told. */
export function pieceFromKorvoClips(clips: KorvoClips, reading: ClipsReading = {}): ClipsImport {
  // Keys of all tracks take part in the suggestion, also of those that are not taken over.
  const keys = clips.tracks.flatMap((track) =>
    track.clips.flatMap(({ notes }) => notes.map(({ pitch }) => pitch)),
  )
  const suggestion = suggestScale(keys)
  const scale = resolveScale(reading.scaleId ?? suggestion.scaleId)
  const tonic = reading.tonic ?? suggestion.tonic
  const grid = gridForClips(clips)

  const placed = listOfTrack.flatMap((list, index) =>
    (clips.tracks[index]?.clips ?? []).flatMap(({ startTick, notes }) =>
      notes.map((note) => placeClipNote(note, startTick, list, grid, scale, tonic)),
    ),
  )
  const stats = statsOf(placed, scale.system === 'edo53')
  const piece = createPiece({
    id: reading.id,
    title: reading.title ?? "Korvo'dan gelen",
    level: reading.level ?? (stats.outOfScale > 0 ? 'tamkoma' : 'yazar'),
    scaleId: scale.id,
    tonic,
    time: grid.time,
  })
  // The received sections must be spread last, to replace those that createPiece set up.
  return {
    piece: { ...piece, ...sectionsOf(placed) },
    suggestion,
    confirmed: reading.scaleId !== undefined,
    losses: [...grid.losses, ...lossesOf(stats, clips.tracks.length)],
    stats,
  }
}
