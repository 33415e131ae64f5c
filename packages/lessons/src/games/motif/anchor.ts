/*
 * Decides which bass degrees may stand under a short group of notes, and checks that a level built
 * on this can be played. A segment can name its accepted basses itself; otherwise they are worked
 * out from the distance of each note to the bass. The level check uses the same function as the
 * judging, so both agree on what is right.
 */
import * as z from '../../schema'
import {
  checkEach,
  degree,
  hasRepeats,
  isWithin,
  lowDegree,
  outsideLevel,
  type Report,
} from '../kit'

/** How far above its anchor a note may lie, in degrees within the octave. */
export const ANCHOR_INTERVALS = [0, 2, 4, 5]

const anchorSegment = z.strictObject({
  notes: z.array(degree).min(2).max(4),
  options: z.array(lowDegree).min(2).max(3),
  ok: z.array(lowDegree).min(1).max(2).optional(),
})
export type AnchorSegment = z.infer<typeof anchorSegment>

export const anchorLevelSchema = z.strictObject({ segments: z.array(anchorSegment).min(3).max(4) })
export type AnchorLevel = z.infer<typeof anchorLevelSchema>

/**
 * Adding 7 before the remainder keeps the distance from going negative when the note lies below
 * the bass. Note 1 over bass 4 gives (1 - 4 + 7) % 7 = 4, which fits; note 3 over bass 4 gives 6,
 * which does not.
 */
function fits(note: number, bass: number): boolean {
  return ANCHOR_INTERVALS.includes((note - bass + 7) % 7)
}

/** Anchors under which the first note fits and nearly all others do: one in four may not. */
function anchorDefault(notes: number[], options: number[]): number[] {
  // With two or three notes the floor is 0 and all must fit; with four notes three are enough.
  const least = notes.length - Math.floor(notes.length / 4)
  return options.filter(
    (bass) => fits(notes[0], bass) && notes.filter((note) => fits(note, bass)).length >= least,
  )
}

/**
 * A given ok replaces the computed answer altogether and is not compared with the notes.
 */
export function anchorAccepted({ notes, options, ok }: AnchorSegment): number[] {
  return ok ?? anchorDefault(notes, options)
}

export function checkAnchorLevel(level: AnchorLevel, allowed: number[], report: Report) {
  checkEach(level.segments, 'parça', report, (segment, say) => {
    // The empty default serves only the two list checks below. anchorAccepted gets the segment
    // itself, because an empty ok there would count as given and switch off the computed answer.
    const { notes, options, ok = [] } = segment
    // Filtering the options means that a bass named in ok but not on offer does not count as a way
    // to answer.
    const accepted = options.filter((bass) => anchorAccepted(segment).includes(bass))
    if (outsideLevel([...notes, ...options, ...ok], allowed)) say('derece basamakta yok')
    if (hasRepeats(options)) say('options tekrarsız olmalı')
    if (!isWithin(ok, options)) say('ok options içinde olmalı')
    if (accepted.length === 0) say('kabul edilen bas yok (ok yaz ya da options değiştir)')
    if (accepted.length === options.length) say('en az bir seçenek yanlış olmalı')
  })
}
