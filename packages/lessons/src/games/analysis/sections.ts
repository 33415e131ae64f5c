import { z } from 'zod'
import { hasRepeats, outsideLevel, type Report, toGameNote } from '../kit'

const soundOrRest = z.int().min(0).max(8)
const formNote = z.union([
  soundOrRest,
  z.strictObject({ d: soundOrRest, len: z.int().min(1).max(4) }),
])

export const formSection = z.strictObject({
  id: z.string().regex(/^[A-Za-z0-9_-]{1,6}$/, 'bölüm kimliği 1-6 harf/rakam'),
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
