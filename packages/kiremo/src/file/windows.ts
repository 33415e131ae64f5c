/*
 * Cuts the melody and bass of a file into lettered sections of one cycle each and gives the order
 * in which they are played. The cycles come from the file's named sections or, if no name yields a
 * known letter, from counting cycles up to the last step. Events are then shifted to count from
 * the start of their cycle and freed of overlaps.
 */
import { withoutOverlaps } from '../piece/notes'
import { MAX_ORDER_LENGTH, SECTION_LETTERS } from '../piece/sections'
import type { Piece, PieceNote, SectionLetter } from '../piece/types'
import { carriedKeys, pickTracks } from './carried'
import { definedKeys, type KiremoEvent, type KiremoFile } from './schema'

/** One cycle of a file, with the letter of the section that it is played as. */
interface Window {
  letter: SectionLetter
  start: number
}

function namedWindows({ sections }: KiremoFile['time']): Window[] {
  // The cut comes before the letters are looked up, so a section with an unknown name still uses
  // up a place.
  return sections.slice(0, MAX_ORDER_LENGTH).flatMap(({ name, start }) => {
    // Only the first letter counts, whatever its case: " a2" is read as A.
    const initial = name.trim().charAt(0).toUpperCase()
    const letter = SECTION_LETTERS.find((each) => each === initial)
    return letter ? [{ letter, start }] : []
  })
}

function windowsUpTo(lastStep: number, cycleSteps: number): Window[] {
  // With a cycle of 16 and a last step of 35 this gives 3, for starts 0, 16 and 32. The slice
  // below caps the count at the number of letters.
  const count = Math.floor(lastStep / cycleSteps) + 1
  return SECTION_LETTERS.slice(0, count).map((letter, index) => ({
    letter,
    start: index * cycleSteps,
  }))
}

/**
 * `room` is the number of steps left in the cycle, and a longer note is cut to it. Optional keys
 * are left off rather than set to undefined.
 */
function noteOf(event: KiremoEvent, p: number, step: number, room: number): PieceNote {
  const { len, vel, art, lyric, fine_cents, spell } = event
  const extras = carriedKeys(event, definedKeys.event)
  return {
    p,
    step,
    len: Math.min(len, room),
    vel,
    ...(art && { art }),
    ...(lyric !== undefined && { lyric }),
    ...(fine_cents !== undefined && { fine_cents }),
    ...(spell !== undefined && { spell }),
    ...(Object.keys(extras).length > 0 && { extras }),
  }
}

function notesIn(events: readonly KiremoEvent[], start: number, cycleSteps: number): PieceNote[] {
  const notes = events.flatMap((event) => {
    // With a start of 16 in a cycle of 16, step 18 becomes 2 and leaves room for 14 steps.
    const step = event.step - start
    if (event.p === undefined || step < 0 || step >= cycleSteps) return []
    return [noteOf(event, event.p, step, cycleSteps - step)]
  })
  return withoutOverlaps(notes)
}

/** The file's cycles as sections. Where a letter repeats, its first cycle is taken. */
export function sectionsOf({ time, tracks }: KiremoFile): Pick<Piece, 'sections' | 'order'> {
  const { melody, bass } = pickTracks(tracks)
  const melodyEvents = melody?.events ?? []
  const bassEvents = bass?.events ?? []
  const steps = [...melodyEvents, ...bassEvents].map((event) => event.step)
  // Starting from 0 gives a file without events one window, so the piece still has a section.
  const lastStep = steps.reduce((last, step) => Math.max(last, step), 0)

  const named = namedWindows(time)
  const windows = named.length > 0 ? named : windowsUpTo(lastStep, time.cycle_steps)
  const sections: Piece['sections'] = {}
  for (const { letter, start } of windows)
    sections[letter] ??= {
      melody: notesIn(melodyEvents, start, time.cycle_steps),
      bass: notesIn(bassEvents, start, time.cycle_steps),
    }
  // The order keeps repeated letters: A, B, A gives two sections and three entries.
  return { sections, order: windows.map(({ letter }) => letter) }
}
