import { CloudError } from './error'
import type { CloudSession } from './session'

const operations = [
  'signIn',
  'registerTeacher',
  'registerParent',
  'acceptInvite',
  'joinAsParent',
  'sendMagicLink',
  'signInStudent',
  'pushPiece',
  'pullPiece',
  'listRemotePieces',
  'deleteRemotePiece',
  'listClasses',
  'createClass',
  'archiveClass',
  'listArchivedClasses',
  'unarchiveClass',
  'listStudents',
  'addStudents',
  'issueCards',
  'createParentLink',
  'listClassPieces',
  'sendActivity',
  'closeActivity',
  'listOpenActivities',
  'submitResult',
  'listActivityResults',
  'listChildren',
  'linkChild',
  'setConsent',
  'listChildPieces',
  'exportChild',
  'deleteChild',
  'hasTeacherPin',
  'setTeacherPin',
  'assignHomework',
  'listClassHomework',
  'markAttendance',
  'listAttendance',
  'assignHomeworkPin',
  'markAttendancePin',
  'myHomework',
  'completeHomework',
  'mergeProgress',
  'addStudentByTuvoCode',
  'releaseStudent',
  'linkStudentPin',
  'childPlacements',
  'releaseChild',
] as const

type Operation = (typeof operations)[number]

export interface CloudClient extends Record<Operation, (...inputs: never[]) => Promise<unknown>> {
  /** Whether a backend is configured at all. */
  enabled: boolean
  getSession(): CloudSession | null
  restore(): Promise<CloudSession | null>
  adoptSessionFromHash(hash: string): Promise<CloudSession | null>
  realtimeAuth(): Promise<unknown>
  signOut(): Promise<void>
}

const refused = Object.fromEntries(
  operations.map((name) => [name, () => Promise.reject(new CloudError('disabled'))]),
) as Record<Operation, () => Promise<never>>

/** Stands in where no backend is configured: it has no session and sends nothing. */
export const disabledCloudClient: CloudClient = {
  ...refused,
  enabled: false,
  getSession: () => null,
  restore: async () => null,
  adoptSessionFromHash: async () => null,
  realtimeAuth: async () => null,
  signOut: async () => {},
}

/** The one client that every screen and store uses. */
export const cloudClient: CloudClient = disabledCloudClient
