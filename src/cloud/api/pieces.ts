import { cutText, readLibraryRecord } from '@tuvo/kiremo'
import * as z from '@tuvo/theory/zod'
import { CloudError } from '../error'
import type { PieceOperations } from '../operations'
import type { PushResult, RemotePiece, RemotePieceSummary } from '../records'
import type { CloudSession } from '../session'
import { enc, readRows } from './answers'
import type { Connection } from './connection'
import { failure } from './failure'

const MAX_TITLE_LENGTH = 60
const SUMMARY = 'select=id,student_id,title,updated_at,revision'
const NEWEST_FIRST = 'order=updated_at.desc'
const TABLE = '/rest/v1/pieces'

const summaryRow = z.object({
  id: z.string(),
  student_id: z.nullish(z.string()),
  title: z.string(),
  updated_at: z.string(),
  revision: z.int(),
})
const pieceRow = z.extend(summaryRow, { file: z.unknown(), editor: z.unknown() })
const revisionRow = z.object({ revision: z.number() })
const codedFile = z.object({ meta: z.object({ author_code: z.string() }) })

type SummaryRow = z.infer<typeof summaryRow>
type PieceRow = z.infer<typeof pieceRow>

function toSummary({ id, student_id, title, updated_at, revision }: SummaryRow) {
  return { id, studentId: student_id ?? null, title, updatedAt: updated_at, revision }
}

/** The piece of a row; none if the row is damaged. */
function toPiece(row: PieceRow): RemotePiece[] {
  const { id, title, file, editor, updated_at } = row
  const authorCode = codedFile.safeParse(file).data?.meta.author_code ?? null
  const updatedAt = Date.parse(updated_at)
  const record = readLibraryRecord({ id, title, authorCode, updatedAt, file, editor })
  return record ? [{ ...toSummary(row), record }] : []
}

const toSummaries = (answer: unknown): RemotePieceSummary[] =>
  readRows(summaryRow, answer).map(toSummary)

function firstRevision(answer: unknown): number | null {
  return Array.isArray(answer) ? (revisionRow.safeParse(answer[0]).data?.revision ?? null) : null
}

/**
 * The columns that say whose a piece is. For a student it isn't the account, which is a new one
 * after each sign-in.
 */
function ownerColumns({ userId, role, student }: CloudSession) {
  return role === 'student' && student ? { student_id: student.studentId } : { profile_id: userId }
}

export function pieceApi(
  connection: Connection,
  studentsOf: (classId: string) => Promise<{ id: string }[]>,
): PieceOperations {
  async function conflictOf(id: string): Promise<PushResult> {
    const answer = await connection.json(`${TABLE}?select=revision&id=eq.${enc(id)}`)
    const remoteRevision = firstRevision(answer)
    if (remoteRevision === null) throw new CloudError('conflict')
    return { kind: 'conflict', remoteRevision }
  }

  return {
    async pushPiece({ id, title, file, editor }, baseRevision) {
      const owner = ownerColumns(connection.requireSession())
      const fields = { title: cutText(title, MAX_TITLE_LENGTH), file, editor }
      const prefer = 'return=representation'
      const isNew = baseRevision === null
      const answer = isNew
        ? await connection.raw(TABLE, { method: 'POST', body: { id, ...owner, ...fields }, prefer })
        : await connection.raw(`${TABLE}?id=eq.${enc(id)}&revision=eq.${baseRevision}`, {
            method: 'PATCH',
            body: fields,
            prefer,
          })
      if (isNew && answer.status === 409) return conflictOf(id)
      if (!answer.ok) throw await failure(answer)
      const revision = firstRevision(await answer.json())
      if (revision !== null) return { kind: 'ok', revision }
      return isNew ? { kind: 'ok', revision: 1 } : conflictOf(id)
    },

    async pullPiece(id) {
      const answer = await connection.json(`${TABLE}?select=*&id=eq.${enc(id)}`)
      const rows = z.array(pieceRow).safeParse(answer).data ?? []
      return rows.slice(0, 1).flatMap(toPiece)[0] ?? null
    },

    async listRemotePieces() {
      const [[column, owner]] = Object.entries(ownerColumns(connection.requireSession()))
      const filter = `${column}=eq.${enc(owner)}`
      return toSummaries(await connection.json(`${TABLE}?${SUMMARY}&${filter}&${NEWEST_FIRST}`))
    },

    async deleteRemotePiece(id) {
      await connection.json(`${TABLE}?id=eq.${enc(id)}`, { method: 'DELETE' })
    },

    async listClassPieces(classId) {
      const ids = (await studentsOf(classId)).map(({ id }) => id)
      if (ids.length === 0) return []
      const filter = `student_id=in.(${ids.join(',')})`
      return toSummaries(await connection.json(`${TABLE}?${SUMMARY}&${filter}&${NEWEST_FIRST}`))
    },

    async listChildPieces(studentId) {
      const filter = `student_id=eq.${enc(studentId)}`
      const answer = await connection.json(`${TABLE}?select=*&${filter}&${NEWEST_FIRST}`)
      return readRows(pieceRow, answer).flatMap(toPiece)
    },
  }
}
