import { normalizeJoinCode } from '@tuvo/lessons'
import { cloudClient } from '../../cloud'
import { type ClassSource, normalizeClassSettings } from './source'

/** The classes of the signed-in teacher. */
export const cloudClassSource: ClassSource = {
  mode: 'cloud',
  canParentLink: true,
  canSeeStudentWork: true,
  listClasses: cloudClient.listClasses,
  listArchivedClasses: cloudClient.listArchivedClasses,
  archiveClass: cloudClient.archiveClass,
  unarchiveClass: cloudClient.unarchiveClass,
  listStudents: cloudClient.listStudents,
  addStudents: cloudClient.addStudents,
  createParentLink: cloudClient.createParentLink,

  createClass(...typed) {
    const { name, level, region } = normalizeClassSettings(...typed)
    return cloudClient.createClass(name, level, region)
  },

  async issueCards(_classId, studentIds) {
    const cards = await cloudClient.issueCards(studentIds)
    return cards.map((card) => ({ ...card, joinCode: normalizeJoinCode(card.joinCode) }))
  },

  async listPieces(classId) {
    const [students, pieces] = await Promise.all([
      cloudClient.listStudents(classId),
      cloudClient.listClassPieces(classId),
    ])
    const codes = new Map(students.map((student) => [student.id, student.studentCode]))
    return pieces.map(({ id, studentId, title, updatedAt }) => ({
      id,
      studentCode: codes.get(studentId ?? '') ?? '',
      title,
      updatedAt,
    }))
  },

  loadPiece: async (pieceId) => (await cloudClient.pullPiece(pieceId))?.record ?? null,
}
