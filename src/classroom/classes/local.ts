import { newId, STUDENT_CODE_PATTERN } from '@tuvo/kiremo'
import { JOIN_CODE_LENGTH, joinCodeFromBytes } from '@tuvo/lessons'
import * as z from '@tuvo/theory/zod'
import { changeSetting, getSetting } from '../../db'
import { type ClassSource, normalizeClassSettings } from './source'

const SETTING = 'teacherClasses'
const JOIN_CODE_TRIES = 20

const id = z.string().check(z.minLength(1))
const recordSchema = z.object({
  /** The newest first. */
  classes: z.array(
    z.object({
      id,
      name: z.string().check(z.maxLength(60)),
      joinCode: id,
      level: z.string(),
      region: z.string(),
      archived: z.optional(z.boolean()),
    }),
  ),
  /** In the order of adding. */
  students: z.array(
    z.object({ id, classId: id, studentCode: z.string().check(z.regex(STUDENT_CODE_PATTERN)) }),
  ),
})

type LocalTeacherClasses = z.infer<typeof recordSchema>
type LocalClass = LocalTeacherClasses['classes'][number]

const read = (stored: unknown): LocalTeacherClasses =>
  recordSchema.safeParse(stored).data ?? { classes: [], students: [] }

const readClasses = async () => read(await getSetting(SETTING))

async function change(edit: (record: LocalTeacherClasses) => LocalTeacherClasses): Promise<void> {
  const isStored = await changeSetting(SETTING, (stored) => edit(read(stored)))
  if (!isStored) throw new Error('sınıflar kaydedilemedi')
}

/** A code that no class has yet, not even an archived one. */
function uniqueJoinCode(classes: readonly LocalClass[]): string {
  for (let tries = 0; tries < JOIN_CODE_TRIES; tries++) {
    const joinCode = joinCodeFromBytes(crypto.getRandomValues(new Uint8Array(JOIN_CODE_LENGTH)))
    if (!classes.some((taught) => taught.joinCode === joinCode)) return joinCode
  }
  throw new Error('sınıf kodu üretilemedi')
}

const setArchived = (classId: string, archived: boolean) =>
  change(({ classes, students }) => ({
    classes: classes.map((taught) => (taught.id === classId ? { ...taught, archived } : taught)),
    students,
  }))

async function listByState(archived: boolean) {
  const { classes } = await readClasses()
  return classes
    .filter((taught) => (taught.archived ?? false) === archived)
    .map(({ archived: _, ...taught }) => taught)
}

/** Classes that are kept on this device, where there is no server. */
export const localClassSource: ClassSource = {
  mode: 'local',
  canParentLink: false,
  canSeeStudentWork: false,
  listClasses: () => listByState(false),
  listArchivedClasses: () => listByState(true),
  archiveClass: (classId) => setArchived(classId, true),
  unarchiveClass: (classId) => setArchived(classId, false),

  async createClass(...typed) {
    const settings = { id: newId('class-'), ...normalizeClassSettings(...typed) }
    let joinCode = ''
    await change(({ classes, students }) => {
      joinCode = uniqueJoinCode(classes)
      return { classes: [{ ...settings, joinCode }, ...classes], students }
    })
    return { ...settings, joinCode }
  },

  async listStudents(classId) {
    const { students } = await readClasses()
    return students
      .filter((student) => student.classId === classId)
      .map((student) => ({
        id: student.id,
        studentCode: student.studentCode,
        hasParent: false,
        consents: null,
      }))
  },

  async addStudents(classId, codes) {
    await change(({ classes, students }) => {
      const known = students.filter((student) => student.classId === classId)
      const added = codes
        .filter((code) => !known.some(({ studentCode }) => studentCode === code))
        .map((studentCode) => ({ id: newId('student-'), classId, studentCode }))
      return { classes, students: [...students, ...added] }
    })
    return localClassSource.listStudents(classId)
  },

  async issueCards(classId, studentIds) {
    const { classes, students } = await readClasses()
    const taught = classes.find((candidate) => candidate.id === classId)
    if (!taught) return []
    return students
      .filter((student) => student.classId === classId && studentIds.includes(student.id))
      .map(({ studentCode }) => ({ studentCode, joinCode: taught.joinCode, card: null }))
  },

  createParentLink: () => Promise.reject(new Error('disabled')),
  listPieces: async () => [],
  loadPiece: async () => null,
}
