import { compareStudentCodes, JOIN_CODE_LENGTH, joinCodeFromBytes } from '@tuvo/lessons/classCode'
import * as z from '@tuvo/theory/zod'
import { CloudError } from '../error'
import type { ClassOperations } from '../operations'
import type { ClassRow } from '../records'
import { enc, readAnswer, readRows } from './answers'
import type { Connection } from './connection'
import { readConsents } from './consents'
import { failure } from './failure'
import type { Procedures } from './procedures'
import { readCodeAddResult, readOk } from './refusals'

const CLASS_CODE_TRIES = 6
const TUVO_CODE_PATTERN = /^\d{8}$/

const classRow = z.object({
  id: z.string(),
  name: z.string(),
  join_code: z.string(),
  level: z.string(),
  region: z.string(),
  archived_at: z.nullable(z.string()),
})
const studentRow = z.object({
  id: z.string(),
  class_id: z.string(),
  student_code: z.string(),
  parent_id: z.nullish(z.string()),
  consents: z.optional(z.record(z.string(), z.unknown())),
})
const issuedCards = z.object({
  cards: z.array(
    z.object({
      student_id: z.string(),
      student_code: z.string(),
      join_code: z.string(),
      card: z.string(),
    }),
  ),
})
const linkAnswer = z.object({ code: z.string() })

const byCode = (a: { student_code: string }, b: { student_code: string }) =>
  compareStudentCodes(a.student_code, b.student_code)

function readClasses(answer: unknown): ClassRow[] {
  return readRows(classRow, answer).map(({ join_code, archived_at, ...row }) => ({
    ...row,
    joinCode: join_code,
    archivedAt: archived_at,
  }))
}

const generateClassCode = () =>
  joinCodeFromBytes(crypto.getRandomValues(new Uint8Array(JOIN_CODE_LENGTH)))

export function classApi(connection: Connection, { rpc }: Procedures): ClassOperations {
  async function listClasses(archived: 'is.null' | 'not.is.null'): Promise<ClassRow[]> {
    const filter = `select=*&archived_at=${archived}&order=created_at.desc`
    return readClasses(await connection.json(`/rest/v1/classes?${filter}`))
  }

  async function ownClassWith(joinCode: string): Promise<ClassRow | undefined> {
    const filter = `select=*&join_code=eq.${enc(joinCode)}`
    return readClasses(await connection.json(`/rest/v1/classes?${filter}`))[0]
  }

  async function setArchived(classId: string, archivedAt: string | null): Promise<void> {
    await connection.json(`/rest/v1/classes?id=eq.${enc(classId)}`, {
      method: 'PATCH',
      body: { archived_at: archivedAt },
      prefer: 'return=minimal',
    })
  }

  /**
   * The code of a class whose opening got no answer. The server may have made the class all the
   * same, so the next try uses the same code.
   */
  let unsure: { wanted: string; joinCode: string } | undefined

  async function openClass(...[name, level, region]: Parameters<ClassOperations['createClass']>) {
    const { userId } = connection.requireSession()
    const wanted = JSON.stringify([userId, name, level, region])
    for (let tries = 0; tries < CLASS_CODE_TRIES; tries++) {
      const isAgain = unsure?.wanted === wanted
      const joinCode = isAgain ? unsure!.joinCode : generateClassCode()
      unsure = { wanted, joinCode }
      const answer = await connection.raw('/rest/v1/classes', {
        method: 'POST',
        body: { teacher_id: userId, name, join_code: joinCode, level, region },
        prefer: 'return=representation',
      })
      if (answer.status < 500) unsure = undefined
      const isTaken = answer.status === 409
      const own = isTaken && isAgain ? await ownClassWith(joinCode) : undefined
      if (own) return own
      // Another class has the code.
      if (isTaken) continue
      if (!answer.ok) throw await failure(answer)
      const [created] = readClasses(await answer.json())
      if (!created) throw new CloudError('server')
      return created
    }
    throw new CloudError('conflict')
  }

  /** The end of the last opening of a class. */
  let opened: Promise<unknown> = Promise.resolve()

  const classes: ClassOperations = {
    async listClasses() {
      // A class that is still being opened has to be in the list.
      await opened
      return listClasses('is.null')
    },
    listArchivedClasses: () => listClasses('not.is.null'),
    archiveClass: (classId) => setArchived(classId, new Date(connection.now()).toISOString()),
    unarchiveClass: (classId) => setArchived(classId, null),

    createClass(...settings) {
      const opening = openClass(...settings)
      opened = Promise.allSettled([opened, opening])
      return opening
    },

    async listStudents(classId) {
      const columns = 'id,class_id,student_code,parent_id,consents'
      const answer = await connection.json(
        `/rest/v1/students?select=${columns}&class_id=eq.${enc(classId)}&order=student_code.asc`,
      )
      return readRows(studentRow, answer)
        .sort(byCode)
        .map((row) => ({
          id: row.id,
          classId: row.class_id,
          studentCode: row.student_code,
          hasParent: typeof row.parent_id === 'string',
          consents: readConsents(row.consents),
        }))
    },

    async addStudents(classId, codes) {
      await connection.json('/rest/v1/students?on_conflict=class_id,student_code', {
        method: 'POST',
        body: codes.map((code) => ({ class_id: classId, student_code: code })),
        prefer: 'resolution=ignore-duplicates,return=minimal',
      })
      return classes.listStudents(classId)
    },

    async issueCards(studentIds) {
      const answer = await connection.invoke('issue-cards', { studentIds })
      return readAnswer(issuedCards, answer)
        .cards.sort(byCode)
        .map((row) => ({
          studentId: row.student_id,
          studentCode: row.student_code,
          joinCode: row.join_code,
          card: row.card,
        }))
    },

    async createParentLink(studentId) {
      const answer = await connection.invoke('parent-link', { action: 'create', studentId })
      return readAnswer(linkAnswer, answer).code
    },

    async addStudentByTuvoCode(classId, typed) {
      const code = typed.replace(/[\s-]/g, '')
      if (!TUVO_CODE_PATTERN.test(code)) return { ok: false, reason: 'bad_code' }
      return readCodeAddResult(
        await rpc('add_student_by_tuvo_code', { p_class: classId, p_code: code }),
      )
    },

    releaseStudent: async (studentId) =>
      readOk(await rpc('release_student', { p_student: studentId })),
  }
  return classes
}
