/*
 * Describes the named sections a form is built from and reports what the schema of a single
 * section can't see: ids used twice, and degrees that the level lacks.
 */
import * as s from '../../schema'
import { hasRepeats, outsideLevel } from './degrees'
import { degreeOrRest, noteOf } from './fields'
import { degreesOf } from './notes'
import type { Report } from './report'

const formNote = noteOf(degreeOrRest, 4)

export const formSection = s.strictObject({
  id: s.pattern(/^[A-Za-z0-9_-]{1,6}$/, 'bölüm kimliği 1-6 harf/rakam'),
  notes: s.array(formNote).min(3).max(12),
})
export type FormSection = s.infer<typeof formSection>

export function checkSections(sections: FormSection[], allowed: number[], report: Report) {
  const notes = sections.flatMap((section) => section.notes)
  if (hasRepeats(sections.map((section) => section.id))) report('bölüm kimlikleri tekrarsız olmalı')
  // Notes may be bare or carry a length, so they are reduced to degrees first; rests pass.
  if (outsideLevel(degreesOf(notes), allowed)) report('derece basamakta yok')
}
