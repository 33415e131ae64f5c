/*
 * Defines a section, a short tune under an id, and checks a list of them for repeated ids and
 * forbidden degrees.
 */
import * as z from '../../schema'
import { degreeOrRest, degreesOf, hasRepeats, noteOf, outsideLevel, type Report } from '../kit'

const formNote = noteOf(degreeOrRest, 4)

export const formSection = z.strictObject({
  id: z.pattern(/^[A-Za-z0-9_-]{1,6}$/, 'bölüm kimliği 1-6 harf/rakam'),
  notes: z.array(formNote).min(3).max(12),
})
export type FormSection = z.infer<typeof formSection>

export function checkSections(sections: FormSection[], allowed: number[], report: Report) {
  const notes = sections.flatMap((section) => section.notes)
  // A form refers to sections by id and `mapTimeline` takes the first match, so a second one would
  // never sound.
  if (hasRepeats(sections.map((section) => section.id))) report('bölüm kimlikleri tekrarsız olmalı')
  if (outsideLevel(degreesOf(notes), allowed)) report('derece basamakta yok')
}
