/*
 * Describes a game of choosing a bass note for short melody segments, and works out which options
 * count as right. The check and the winning way both ask `anchorAccepted`, so they agree on the
 * answer. A segment must leave at least one right and one wrong option.
 */
import * as s from '../schema'
import {
  byLevel,
  checkEach,
  degree,
  game,
  hasRepeats,
  isWithin,
  lowDegree,
  ofLevels,
  outsideLevel,
  type Report,
  seedUpTo,
  throughLevels,
  type Way,
} from './kit'

/** How far above its anchor a note may lie, in degrees within the octave. */
export const ANCHOR_INTERVALS = [0, 2, 4, 5]

const anchorSegment = s.strictObject({
  notes: s.array(degree).min(2).max(4),
  options: s.array(lowDegree).min(2).max(3),
  ok: s.array(lowDegree).min(1).max(2).optional(),
})
export type AnchorSegment = s.infer<typeof anchorSegment>

const levelSchema = s.strictObject({ segments: s.array(anchorSegment).min(3).max(4) })
export type AnchorLevel = s.infer<typeof levelSchema>

function fits(note: number, bass: number): boolean {
  // Adding 7 keeps the remainder from going negative when the note lies below the bass: 1 over 4
  // gives 4, which fits. Note 8 over 1 gives 0, so octaves count as the same.
  return ANCHOR_INTERVALS.includes((note - bass + 7) % 7)
}

/** Anchors that fit the first note and at least three in four of all. */
function anchorDefault(notes: number[], options: number[]): number[] {
  // Two or three notes must all fit; of four, one may miss.
  const least = notes.length - Math.floor(notes.length / 4)
  return options.filter(
    (bass) => fits(notes[0], bass) && notes.filter((note) => fits(note, bass)).length >= least,
  )
}

export function anchorAccepted({ notes, options, ok }: AnchorSegment): number[] {
  // A written `ok` replaces the calculation altogether.
  return ok ?? anchorDefault(notes, options)
}

function checkLevel(level: AnchorLevel, allowed: number[], report: Report) {
  checkEach(level.segments, 'parça', report, (segment, say) => {
    const { notes, options, ok = [] } = segment
    // Filtering the options leaves out an `ok` that is not on offer, so it cannot hide a segment
    // without an answer.
    const accepted = options.filter((bass) => anchorAccepted(segment).includes(bass))
    if (outsideLevel([...notes, ...options, ...ok], allowed)) say('derece basamakta yok')
    if (hasRepeats(options)) say('options tekrarsız olmalı')
    if (!isWithin(ok, options)) say('ok options içinde olmalı')
    if (accepted.length === 0) say('kabul edilen bas yok (ok yaz ya da options değiştir)')
    if (accepted.length === options.length) say('en az bir seçenek yanlış olmalı')
  })
}

export const anchorGame = game({
  schema: ofLevels('anchor', levelSchema).extend({ seed: seedUpTo(999_999) }),
  minutes: { first: 3, further: 1.5 },
  check: byLevel('tur', checkLevel),
})

/**
 * A segment with no accepted bass gives undefined here, which fails its level.
 */
export const anchorWay: Way<typeof anchorGame> = (game) =>
  throughLevels(game, ({ segments }) => segments.every((segment) => anchorAccepted(segment)[0]))
