import * as z from '@tuvo/theory/zod'
import type { ParentOperations } from '../operations'
import { readRows } from './answers'
import type { Connection } from './connection'
import { readConsents } from './consents'
import { failure } from './failure'
import type { Procedures } from './procedures'
import { readOk } from './refusals'

/** The texts that parents agree to are placeholders so far. */
const CONSENT_TEXT_VERSION = 'yer-tutucu-0'

const childRow = z.object({
  id: z.string(),
  student_code: z.string(),
  consents: z.record(z.string(), z.unknown()),
})
const placementRow = z.object({
  student_id: z.string(),
  in_class: z.boolean(),
  class_name: z.nullable(z.string()),
  tuvo: z.boolean(),
})
const consentAnswer = z.object({ consents: z.unknown() })

export function parentApi(connection: Connection, { rpc }: Procedures): ParentOperations {
  return {
    async listChildren() {
      const answer = await connection.json(
        '/rest/v1/students?select=id,student_code,consents&order=student_code.asc',
      )
      return readRows(childRow, answer).map(({ id, student_code, consents }) => ({
        id,
        studentCode: student_code,
        consents: readConsents(consents),
      }))
    },

    async linkChild(code) {
      await connection.invoke('parent-link', { action: 'use', code })
    },

    async setConsent(studentId, consentId, granted) {
      const answer = await connection.invoke('parent-consent', {
        studentId,
        items: { [consentId]: granted },
        textVersion: CONSENT_TEXT_VERSION,
      })
      return readConsents(consentAnswer.safeParse(answer).data?.consents)
    },

    async exportChild(studentId) {
      const answer = await connection.raw('/functions/v1/export-my-data', {
        method: 'POST',
        body: { scope: 'child', studentId },
      })
      if (!answer.ok) throw await failure(answer)
      return new Uint8Array(await answer.arrayBuffer())
    },

    async deleteChild(studentId) {
      await connection.invoke('delete-child', { studentId })
    },

    async childPlacements() {
      const answer = await rpc('my_children_placements', {})
      return readRows(placementRow, answer).map((row) => ({
        studentId: row.student_id,
        inClass: row.in_class,
        className: row.class_name,
        tuvo: row.tuvo,
      }))
    },

    releaseChild: async (studentId) => readOk(await rpc('release_child', { p_student: studentId })),
  }
}
