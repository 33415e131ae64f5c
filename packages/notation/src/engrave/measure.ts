/*
 * Engraves one measure: items become notes with their signs, a formatter spaces them, and some or
 * all are then moved to given places. Drawing comes last, first the notes, then beams and ties,
 * which take their ends from where the notes stand. The lists in the result run parallel to the
 * items, so an index found in one serves for the others.
 */
import type { StaffItem, StaffMeasure, StaffModel } from '../model'
import type { StaffContext } from './context'
import { Beam, Formatter, type Stave, type StaveNote, StaveTie, Voice } from './library'
import { toEngravingNote } from './notes'
import { signsToDraw } from './signs'

export interface DrawnMeasure {
  items: readonly StaffItem[]
  notes: StaveNote[]
  /** The picture of each item. */
  elements: SVGElement[]
}

export function headCenter(note: StaveNote): number {
  return note.getNoteHeadBeginX() + note.getGlyphWidth() / 2
}

/**
 * Works only after formatting, since it corrects the place the note already has: a head centred at
 * 100 that belongs at 130 moves its tick by 30.
 */
function moveTo(note: StaveNote, center: number): void {
  const tick = note.getTickContext()
  tick.setX(tick.getX() + center - headCenter(note))
}

function drawNote(context: StaffContext, note: StaveNote, item: StaffItem): SVGElement {
  const group: SVGElement = context.openGroup()
  group.setAttribute('data-kind', item.kind)
  note.setContext(context).drawWithStyle()
  context.closeGroup()
  return group
}

const BELOW = 1
const ABOVE = -1

/** A chord has ties above and below it; a single note has its tie on the side without the stem. */
function tieDirection(first: StaveNote, last: StaveNote, key: number): number {
  const keys = first.getKeys().length
  // In a chord of three, keys 0 and 1 lie below 1.5 and tie below, key 2 ties above.
  if (keys > 1) return key < keys / 2 ? BELOW : ABOVE
  return first.getStemDirection() === 1 && last.getStemDirection() === 1 ? BELOW : ABOVE
}

function tiesBetween(firstNote: StaveNote, lastNote: StaveNote): StaveTie[] {
  // Keys are joined by index, so both chords must hold the same keys in the same order.
  return firstNote.getKeys().map((_, key) =>
    new StaveTie({
      firstNote,
      lastNote,
      firstIndexes: [key],
      lastIndexes: [key],
    }).setDirection(tieDirection(firstNote, lastNote, key)),
  )
}

/** Draws the notes of a measure. With `columnOf`, their heads are centred at the given places. */
export function drawMeasure(
  context: StaffContext,
  stave: Stave,
  model: StaffModel,
  measure: StaffMeasure,
  width: number,
  columnOf?: (item: StaffItem) => number,
): DrawnMeasure {
  const { items, beams } = measure
  const signs = signsToDraw(items, model.keySignature)
  const notes = items.map((item, i) => toEngravingNote(item, model.clef, signs[i]))
  // Beams must exist before the notes are drawn, because a note that belongs to one leaves out its
  // own flag.
  const beamShapes = beams.map(
    (beam) =>
      new Beam(
        beam.map((i) => notes[i]),
        true,
      ),
  )
  const { num, den } = model.timeSignature
  // Not strict, so a measure whose lengths don't add up to the time signature is still drawn.
  const voice = new Voice({ numBeats: num, beatValue: den }).setStrict(false).addTickables(notes)
  for (const note of notes) note.setStave(stave)
  new Formatter().joinVoices([voice]).format([voice], Math.max(40, width))

  // A measure needs at least one item. A rest for the whole measure goes to the middle of the
  // stave, even when `columnOf` is given.
  const [first] = items
  if (first.kind === 'rest' && first.wholeMeasure)
    moveTo(notes[0], (stave.getNoteStartX() + stave.getNoteEndX()) / 2)
  else if (columnOf) for (const [i, note] of notes.entries()) moveTo(note, columnOf(items[i]))

  const elements = notes.map((note, i) => drawNote(context, note, items[i]))
  for (const beam of beamShapes) beam.setContext(context).drawWithStyle()
  items.forEach((item, i) => {
    // The next item is looked up in this measure only, so no tie crosses a barline.
    if (item.kind !== 'chord' || !item.tieToNext || items[i + 1]?.kind !== 'chord') return
    for (const tie of tiesBetween(notes[i], notes[i + 1])) tie.setContext(context).drawWithStyle()
  })
  return { items, notes, elements }
}
