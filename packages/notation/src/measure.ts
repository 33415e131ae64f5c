/*
 * Turns the notes of one section into the items of a measure: chords, rests, ties and beams. Notes
 * are grouped into events by their first step, gaps become silent events, and the events are cut
 * at beats and into written note values. Cutting is done in units, while the items count in steps
 * again. Losses found on the way are added to the set in the settings, which the caller reads
 * afterwards.
 */
import type { PieceNote, SectionLetter } from '@tuvo/kiremo'
import { type CatalogScale, degreeOfPitch, groupStarts, type PieceTime } from '@tuvo/theory'
import {
  NOTE_DURATIONS,
  REST_DURATIONS,
  type Span,
  splitAtBeats,
  unitsOf,
  unitsPerStep,
  writtenLengths,
} from './durations'
import type { StaffLossCode } from './losses'
import type { KeySignature, StaffChord, StaffItem, StaffKey, StaffMeasure } from './model'
import { spellAeu, spellEdo12 } from './spelling'

/** What the measures of one piece share. */
export interface MeasureSettings {
  scale: CatalogScale
  tonic: number
  time: PieceTime
  keySignature: KeySignature
  /** Chords too are cut at the half bar. */
  isHalfBarKept: boolean
  losses: Set<StaffLossCode>
}

/** Notes that begin together, or silence. */
interface StaffEvent extends Span {
  notes: PieceNote[]
}

function measureLengthOf(time: PieceTime): number {
  return time.cycleSteps * unitsPerStep[time.stepValue]
}

/**
 * A note that begins exactly where another ends, or together with it, does not count: against a
 * note at step 0 of length 4, step 2 overlaps and step 4 does not.
 */
function noteOverlaps(notes: readonly PieceNote[], { step }: PieceNote): boolean {
  return notes.some((other) => other.step < step && step < other.step + other.len)
}

function reportNotes(notes: readonly PieceNote[], losses: Set<StaffLossCode>): void {
  for (const note of notes) {
    if (note.fine_cents) losses.add('fine-cents')
    if (noteOverlaps(notes, note)) losses.add('overlap-truncated')
  }
}

function chordAt(
  step: number,
  nextStep: number,
  notes: readonly PieceNote[],
  units: number,
  losses: Set<StaffLossCode>,
): StaffEvent {
  const together = notes.filter((note) => note.step === step)
  const lengths = together.map((note) => note.len)
  const shortest = Math.min(...lengths)
  if (lengths.some((length) => length !== shortest)) losses.add('chord-length-mismatch')
  // Also catches the last chord running past the cycle, which reportNotes does not see: step 14
  // with length 4 in 16 steps gives 18 > 16, and the chord ends at 16.
  if (step + shortest > nextStep) losses.add('overlap-truncated')

  // A later entry of a Map replaces an earlier one, so after the reversal the first of several
  // notes of equal pitch is kept.
  const byPitch = new Map([...together].reverse().map((note) => [note.p, note]))
  return {
    start: step * units,
    end: Math.min(step + shortest, nextStep) * units,
    notes: [...byPitch.values()].sort((a, b) => a.p - b.p),
  }
}

/** Chords in the order of time with the silence between them. */
function eventsOf(notes: readonly PieceNote[], { time, losses }: MeasureSettings): StaffEvent[] {
  const units = unitsPerStep[time.stepValue]
  const steps = [...new Set(notes.map((note) => note.step))].sort((a, b) => a - b)
  const chords = steps.map((step, i) =>
    chordAt(step, steps[i + 1] ?? time.cycleSteps, notes, units, losses),
  )
  // With i equal to chords.length this gives the silence after the last chord. One chord from step
  // 4 to 8 in 16 steps yields a rest, the chord, and a rest from 8 to 16.
  const silenceBefore = (start: number, i: number): StaffEvent[] => {
    const end = chords[i - 1]?.end ?? 0
    return end < start ? [{ start: end, end: start, notes: [] }] : []
  }
  return [
    ...chords.flatMap((chord, i) => [...silenceBefore(chord.start, i), chord]),
    ...silenceBefore(measureLengthOf(time), chords.length),
  ]
}

/** Whether the tune goes up from this chord, or came up to it where it is the last. */
function isRisingAt(chords: readonly StaffEvent[], i: number): boolean {
  const lowest = (chord: StaffEvent | undefined) => chord?.notes[0].p
  const here = lowest(chords[i]) ?? 0
  const next = lowest(chords[i + 1])
  // Equal pitches count as rising, and so does a lone chord. Lowest pitches 60, 64, 62 give
  // rising, falling, falling.
  return next === undefined ? here >= (lowest(chords[i - 1]) ?? here) : next >= here
}

/**
 * The direction and the note's own spelling have no effect in edo53.
 */
function spellNote(note: PieceNote, isRising: boolean, settings: MeasureSettings): StaffKey {
  const { scale, tonic, keySignature, losses } = settings
  return scale.system === 'edo53'
    ? spellAeu(note.p, scale, tonic, keySignature, losses)
    : spellEdo12(note.p, scale, tonic, keySignature, isRising, note.spell)
}

function restItems(spans: readonly Span[], units: number): StaffItem[] {
  return spans
    .flatMap((span) => writtenLengths(span, REST_DURATIONS))
    .map(({ start, dur }) => ({ kind: 'rest', start: start / units, dur, dots: 0 }))
}

function chordItems(
  notes: readonly PieceNote[],
  spans: readonly Span[],
  isRising: boolean,
  settings: MeasureSettings,
): StaffItem[] {
  const { scale, tonic, time } = settings
  const keys = notes.map((note) => spellNote(note, isRising, settings))
  const degreeLabels = notes.map((note) => degreeOfPitch(note.p, scale, tonic).degree)
  // The pieces of one chord share the same keys and labels arrays, and all but the last are tied
  // onward.
  return spans
    .flatMap((span) => writtenLengths(span, NOTE_DURATIONS))
    .map(({ start, dur, dots }, i, all) => ({
      kind: 'chord',
      start: start / unitsPerStep[time.stepValue],
      dur,
      dots,
      keys,
      tieToNext: i < all.length - 1,
      degreeLabels,
    }))
}

function canBeBeamed(item: StaffItem): item is StaffChord {
  return item.kind === 'chord' && (item.dur === '8' || item.dur === '16')
}

/** Runs of short chords within one beat group. */
function beamsOf(items: readonly StaffItem[], time: PieceTime): number[][] {
  const units = unitsPerStep[time.stepValue]
  return groupStarts(time).flatMap((groupStart, group) => {
    const groupEnd = groupStart + time.grouping[group]
    const runs: number[][] = [[]]
    items.forEach((item, i) => {
      if (item.start < groupStart || item.start + unitsOf(item) / units > groupEnd) return
      // A rest or a longer chord closes the run: 8, 8, q, 8 in one group gives the runs 0-1 and 3,
      // and the single one is dropped.
      if (canBeBeamed(item)) runs[runs.length - 1].push(i)
      else runs.push([])
    })
    return runs.filter((run) => run.length > 1)
  })
}

export function layoutMeasure(
  section: SectionLetter,
  notes: readonly PieceNote[],
  settings: MeasureSettings,
): StaffMeasure {
  if (notes.length === 0) {
    // Stands for the full measure whatever its length, so nothing is split and no loss is added.
    const rest: StaffItem = { kind: 'rest', start: 0, dur: 'w', dots: 0, wholeMeasure: true }
    return { section, items: [rest], beams: [] }
  }
  const { time, losses } = settings
  const units = unitsPerStep[time.stepValue]
  const length = measureLengthOf(time)
  const boundaries = [...groupStarts(time).map((step) => step * units), length]

  reportNotes(notes, losses)
  const events = eventsOf(notes, settings)
  // isRisingAt reads the first note of the neighbouring events, so silent ones must be left out.
  const chords = events.filter((event) => event.notes.length > 0)
  const items = events.flatMap((event) => {
    const isRest = event.notes.length === 0
    // Rests are cut by the half-bar rule in any time signature, chords just where the settings ask
    // for it.
    const isHalfBarKept = isRest || settings.isHalfBarKept
    const spans = splitAtBeats(event.start, event.end, boundaries, isHalfBarKept, length)
    if (isRest) return restItems(spans, units)
    return chordItems(event.notes, spans, isRisingAt(chords, chords.indexOf(event)), settings)
  })
  return { section, items, beams: beamsOf(items, time) }
}

/** How wide a measure wants to be in print. */
export function measureWidth(items: readonly StaffItem[]): number {
  const widths = items.map((item) => {
    const signs =
      item.kind === 'chord' ? item.keys.filter((key) => key.accidental !== null).length : 0
    return 26 + 10 * signs + 6 * item.dots
  })
  // An empty list gives 110. One plain item makes 56 + 26 = 82 and is raised to 110; four make
  // 160.
  return Math.max(
    110,
    widths.reduce((sum, width) => sum + width, 56),
  )
}

/** The index of the item that sounds at a step, or -1. */
export function itemAtStep(items: readonly StaffItem[], step: number, measureEnd: number): number {
  // An item lasts until the next one starts: with starts 0, 4 and 6, step 5 gives index 1. The
  // last item lasts until measureEnd, which is outside.
  return items.findIndex(
    (item, i) => item.start <= step && step < (items[i + 1]?.start ?? measureEnd),
  )
}
