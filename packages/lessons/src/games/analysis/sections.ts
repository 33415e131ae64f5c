import * as z from '../../schema'
import { degreeOrRest, hasRepeats, noteOf, outsideLevel, type Report, toGameNote } from '../kit'

const formNote = noteOf(degreeOrRest, 4)

export const formSection = z.strictObject({
  id: z.pattern(/^[A-Za-z0-9_-]{1,6}$/, 'bölüm kimliği 1-6 harf/rakam'),
  notes: z.array(formNote).min(3).max(12),
})
export type FormSection = z.infer<typeof formSection>

export function checkSections(sections: FormSection[], allowed: number[], report: Report) {
  const notes = sections.flatMap((section) => section.notes)
  if (hasRepeats(sections.map((section) => section.id))) report('bölüm kimlikleri tekrarsız olmalı')
  if (
    outsideLevel(
      notes.map((note) => toGameNote(note).d),
      allowed,
    )
  )
    report('derece basamakta yok')
}
