import { cutText, type LibraryRecord } from '@tuvo/kiremo'
import { MAIN_LEVELS } from '@tuvo/theory'
import type { ClassRow, ConsentMap } from '../../cloud'

export type TaughtClass = Pick<ClassRow, 'id' | 'name' | 'joinCode' | 'level' | 'region'>

export interface TaughtStudent {
  id: string
  studentCode: string
  hasParent: boolean
  /** Null where nobody can know. */
  consents: ConsentMap | null
}

/** What a student joins a lesson with; without a server there is no card code. */
export interface JoinCard {
  studentCode: string
  joinCode: string
  card: string | null
}

/** A piece that a student of the class has saved. */
export interface ClassPieceItem {
  id: string
  /** Empty for a student who has left the class. */
  studentCode: string
  title: string
  /** The backend's time. */
  updatedAt: string
}

/** Where a teacher's classes live. Whatever fails rejects. */
export interface ClassSource {
  mode: 'cloud' | 'local'
  canParentLink: boolean
  canSeeStudentWork: boolean
  /** The active classes, the newest first. */
  listClasses(): Promise<TaughtClass[]>
  listArchivedClasses(): Promise<TaughtClass[]>
  createClass(name: string, level: string, region: string): Promise<TaughtClass>
  archiveClass(classId: string): Promise<void>
  unarchiveClass(classId: string): Promise<void>
  listStudents(classId: string): Promise<TaughtStudent[]>
  /** Answers with all students of the class; codes it already has are passed over. */
  addStudents(classId: string, codes: readonly string[]): Promise<TaughtStudent[]>
  issueCards(classId: string, studentIds: readonly string[]): Promise<JoinCard[]>
  /** Answers with the code for the parent. */
  createParentLink(studentId: string): Promise<string>
  listPieces(classId: string): Promise<ClassPieceItem[]>
  loadPiece(pieceId: string): Promise<LibraryRecord | null>
}

const MAX_CLASS_NAME = 60

/** A new class as it is stored, whatever was typed or chosen. */
export function normalizeClassSettings(name: string, level: string, region: string) {
  return {
    name: cutText(name.trim(), MAX_CLASS_NAME),
    level: MAIN_LEVELS.find((id) => id === level) ?? 'satir',
    region: region === 'intl' ? 'intl' : 'tr',
  }
}
