/*
 * Compares a tune with a faulty written copy of it and works out which single-note mistakes
 * separate the two. The level check and the way both turn raw notes into DegreeNote form first and
 * then call tuneEditOps, an edit-distance search that keeps one row of its table at a time. The
 * check judges the number and the kinds of the operations found; the way returns the same
 * operations as corrections, provided that the palette holds the degrees they need.
 */
import * as s from '../schema'
import {
  byLevel,
  type DegreeNote,
  degree,
  degreesOf,
  type GameNote,
  game,
  gameNote,
  outsideLevel,
  type Report,
  throughLevels,
  toGameNote,
  type Way,
  withLevels,
} from './kit'

const levelSchema = s.strictObject({
  tune: s.array(gameNote).min(3).max(8).optional(),
  written: s.array(gameNote).min(2).max(9).optional(),
  lengths: s.boolean().optional(),
  edits: s.boolean().optional(),
  degrees: s.array(degree).min(2).max(8).optional(),
})
export type ProofLevel = s.infer<typeof levelSchema>

/** One mistake of a written copy, placed in the true tune; an extra note, in the copy. */
export interface EditOp {
  kind: 'pitch' | 'len' | 'missing' | 'extra'
  at: number
}

export function toGameNotes(tune: GameNote[]): DegreeNote[] {
  return tune.map(toGameNote)
}

function changesOf(note: DegreeNote, copy: DegreeNote, withLen: boolean, at: number): EditOp[] {
  // A wrong degree hides a wrong length, so a note that differs in both still counts as one
  // mistake.
  if (note.d !== copy.d) return [{ kind: 'pitch', at }]
  return withLen && note.len !== copy.len ? [{ kind: 'len', at }] : []
}

/** The fewest single-note mistakes that make the written copy out of the tune, in their order. */
export function tuneEditOps(tune: DegreeNote[], written: DegreeNote[], withLen: boolean): EditOp[] {
  // ops[j] leads from the tune so far to the first j written notes.
  let ops = [...written, null].map((_, j) =>
    written.slice(0, j).map((_, at): EditOp => ({ kind: 'extra', at })),
  )
  tune.forEach((note, i) => {
    // With none of the copy read yet, each tune note so far can only be missing.
    const next: EditOp[][] = [[...ops[0], { kind: 'missing', at: i }]]
    written.forEach((copy, j) => {
      // Equal notes add nothing here, so a matching pair carries the earlier list on at no cost.
      const changed = [...ops[j], ...changesOf(note, copy, withLen, i)]
      const missing: EditOp[] = [...ops[j + 1], { kind: 'missing', at: i }]
      // Reads the entry pushed just before in this same row, so the written notes must be handled
      // from left to right.
      const extra: EditOp[] = [...next[j], { kind: 'extra', at: j }]
      // The strict comparison keeps the earlier candidate on a tie: a change before a missing
      // note, a missing note before an extra one. For the tune 1 2 3 4 and the copy 2 3 5 the
      // result is missing at 0 and pitch at 3.
      next.push([changed, missing, extra].reduce((a, b) => (b.length < a.length ? b : a)))
    })
    ops = next
  })
  // The row has one entry more than the copy has notes, because the empty start counts too; this
  // is the last entry, for the whole copy.
  return ops[written.length]
}

function checkLevel(level: ProofLevel, allowed: number[], report: Report) {
  const { lengths = false, edits = false } = level
  if (!level.tune || !level.written) return report('tune ve written gerekir')
  const tune = toGameNotes(level.tune)
  const written = toGameNotes(level.written)
  const notes = [...tune, ...written]
  if (outsideLevel(degreesOf(notes), allowed)) report('nota basamakta yok')
  // With lengths off the comparison ignores len, so 1 2 and a 3 of length 2 against 1 2 3 would
  // give 0 mistakes.
  if (!lengths && notes.some((note) => note.len !== 1))
    report('lengths kapalıyken uzunluk yazılmaz')
  const mistakes = tuneEditOps(tune, written, lengths)
  if (mistakes.length < 1 || mistakes.length > 3)
    report(`1-3 hata olmalı (şimdi ${mistakes.length})`)
  if (!edits && mistakes.some(({ kind }) => kind === 'missing' || kind === 'extra'))
    report('eksik/fazla taş için edits açılmalı')
}

export const proofGame = game({
  schema: withLevels('proof', levelSchema),
  minutes: { first: 2.3, further: 1.8 },
  check: byLevel('tur', checkLevel),
})

/** The corrections, for which the palette must have the stones. */
function wayOfLevel({ tune = [], written = [], lengths = false, degrees }: ProofLevel) {
  const truth = toGameNotes(tune)
  const edits = tuneEditOps(truth, toGameNotes(written), lengths)
  // Without a palette, every degree can be written.
  const canWrite = (degree: number) => degrees?.includes(degree) ?? true
  // An extra note is only taken away and needs no stone; for it, at counts in the copy and must
  // not index truth. The result is false when a needed degree is absent.
  return edits.every(({ kind, at }) => kind === 'extra' || canWrite(truth[at].d)) && edits
}

export const proofWay: Way<typeof proofGame> = (game) => throughLevels(game, wayOfLevel)
