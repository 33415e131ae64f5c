/*
 * Bounds a level that pairs a true tune with a miswritten copy, and works out which mistakes turn
 * one into the other. checkProofLevel stops at once without both tunes; otherwise it normalizes
 * them, compares them through tuneEditOps and reports the rules that are broken. The lengths flag
 * passed to that comparison decides whether a wrong length is a mistake at all.
 */
import * as z from '../../schema'
import {
  type DegreeNote,
  degree,
  degreesOf,
  type GameNote,
  gameNote,
  outsideLevel,
  type Report,
  toGameNote,
} from '../kit'

export const proofLevelSchema = z.strictObject({
  tune: z.array(gameNote).min(3).max(8).optional(),
  written: z.array(gameNote).min(2).max(9).optional(),
  lengths: z.boolean().optional(),
  edits: z.boolean().optional(),
  degrees: z.array(degree).min(2).max(8).optional(),
})
export type ProofLevel = z.infer<typeof proofLevelSchema>

/** One mistake of a written copy, placed in the true tune; an extra note, in the copy. */
export interface EditOp {
  kind: 'pitch' | 'len' | 'missing' | 'extra'
  at: number
}

export function toGameNotes(tune: GameNote[]): DegreeNote[] {
  return tune.map(toGameNote)
}

/**
 * A note wrong in both pitch and length is one mistake, of kind pitch, so lengths are compared
 * only when the degrees agree.
 */
function changesOf(note: DegreeNote, copy: DegreeNote, withLen: boolean, at: number): EditOp[] {
  if (note.d !== copy.d) return [{ kind: 'pitch', at }]
  return withLen && note.len !== copy.len ? [{ kind: 'len', at }] : []
}

/** The fewest single-note mistakes that make the written copy out of the tune, in their order. */
export function tuneEditOps(tune: DegreeNote[], written: DegreeNote[], withLen: boolean): EditOp[] {
  // ops[j] leads from the tune so far to the first j written notes.
  let ops = [...written, null].map((_, j) =>
    written.slice(0, j).map((_, at): EditOp => ({ kind: 'extra', at })),
  )
  // Each round adds one tune note and needs only the row before it. For tune 1 3 5 and copy 1 5
  // the rows end in [extra 1], then [pitch 1], and at last [missing 1].
  tune.forEach((note, i) => {
    const next: EditOp[][] = [[...ops[0], { kind: 'missing', at: i }]]
    written.forEach((copy, j) => {
      const changed = [...ops[j], ...changesOf(note, copy, withLen, i)]
      const missing: EditOp[] = [...ops[j + 1], { kind: 'missing', at: i }]
      const extra: EditOp[] = [...next[j], { kind: 'extra', at: j }]
      // Only a strictly shorter list replaces the current one, so on a tie a changed note wins
      // over a missing one, and that over an extra.
      next.push([changed, missing, extra].reduce((a, b) => (b.length < a.length ? b : a)))
    })
    ops = next
  })
  return ops[written.length]
}

export function checkProofLevel(level: ProofLevel, allowed: number[], report: Report) {
  const { lengths = false, edits = false } = level
  if (!level.tune || !level.written) return report('tune ve written gerekir')
  const tune = toGameNotes(level.tune)
  const written = toGameNotes(level.written)
  const notes = [...tune, ...written]
  if (outsideLevel(degreesOf(notes), allowed)) report('nota basamakta yok')
  if (!lengths && notes.some((note) => note.len !== 1))
    report('lengths kapalıyken uzunluk yazılmaz')
  const mistakes = tuneEditOps(tune, written, lengths)
  if (mistakes.length < 1 || mistakes.length > 3)
    report(`1-3 hata olmalı (şimdi ${mistakes.length})`)
  if (!edits && mistakes.some(({ kind }) => kind === 'missing' || kind === 'extra'))
    report('eksik/fazla taş için edits açılmalı')
}
