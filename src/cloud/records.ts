import type { LibraryRecord } from '@tuvo/kiremo'

// What the client's operations answer. The backend's rows have other names; `api` converts them.

/** A consent is known by its id alone; the order is that of the parents' page. */
export const CONSENT_IDS = [
  ...(['I0', 'I1', 'I2', 'I3', 'I4', 'I5'] as const),
  ...(['I6', 'I7', 'I8', 'I9', 'I10'] as const),
] as const

export type ConsentId = (typeof CONSENT_IDS)[number]

export interface Consent {
  granted: boolean
  /** The backend's time of the decision. */
  at: string
  textVersion: string
}

/** Consents on which nobody has decided are absent. */
export type ConsentMap = Partial<Record<ConsentId, Consent>>

/** A piece in the backend's list. */
export interface RemotePieceSummary {
  id: string
  studentId: string | null
  title: string
  /** The backend's time. */
  updatedAt: string
  revision: number
}

export interface RemotePiece extends RemotePieceSummary {
  record: LibraryRecord
}

/** A conflict: another device has changed the piece since the revision that was named. */
export type PushResult =
  { kind: 'ok'; revision: number } | { kind: 'conflict'; remoteRevision: number }

export interface ClassRow {
  id: string
  name: string
  joinCode: string
  level: string
  region: string
  archivedAt: string | null
}

export interface StudentRow {
  id: string
  classId: string
  studentCode: string
  hasParent: boolean
  consents: ConsentMap
}

/** What a child signs in with. The backend tells it only once. */
export interface StudentCard {
  studentId: string
  studentCode: string
  joinCode: string
  card: string
}

/** A child as its parent sees it. */
export interface ChildRow {
  id: string
  studentCode: string
  consents: ConsentMap
}

export interface HomeworkRow {
  id: string
  studentId: string
  classId: string
  week: number
  note: string | null
  /** A day, as in 2026-09-30. */
  dueOn: string | null
  assignedAt: string
  /** Null while the homework is open. */
  doneAt: string | null
}

export const PIN_FAILURE_REASONS = [
  'invalid',
  'locked',
  'no_pin',
  'no_teacher',
  'not_student',
  'bad_request',
] as const

export const CODE_ADD_FAILURE_REASONS = [
  'bad_code',
  'not_found',
  'in_other_class',
  'locked',
] as const

interface Refusal<Reason> {
  ok: false
  reason: Reason
  retryAfterSeconds?: number
}

export type PinRefusal = Refusal<(typeof PIN_FAILURE_REASONS)[number]>

/** The answer to a teacher's PIN on a student's device. */
export type PinResult = { ok: true } | PinRefusal

type AddedStatus = 'added' | 'already_yours'

/** The answer to a teacher who adds a student by the code of the child's Tuvo account. */
export type CodeAddResult =
  | { ok: true; status: AddedStatus; studentId: string; studentCode: string }
  | Refusal<(typeof CODE_ADD_FAILURE_REASONS)[number]>

/** The answer to a teacher who takes the student of this device into a class. */
export type PinLinkResult =
  { ok: true; status: AddedStatus } | { ok: false; reason: 'in_other_class' } | PinRefusal

/** Where a parent's child learns. */
export interface ChildPlacement {
  studentId: string
  inClass: boolean
  className: string | null
  /** The child came through a Tuvo account. */
  tuvo: boolean
}

/** The weeks of the path, as the backend has merged them. */
export interface ProgressMergeResult {
  completed: number[]
  pending: number[]
}

export const TEACHER_PIN_PATTERN = /^\d{4,6}$/
/** A class code as it may be typed. */
export const JOIN_CODE_INPUT_PATTERN = /^[A-Za-z2-9]{6}$/
export const HOMEWORK_NOTE_MAX = 200
