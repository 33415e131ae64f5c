import { CloudError } from './error'
import type { CloudClient, CloudOperations } from './operations'

const operationNames = [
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
  'listClassPieces',
  'listChildPieces',
  'listClasses',
  'listArchivedClasses',
  'createClass',
  'archiveClass',
  'unarchiveClass',
  'listStudents',
  'addStudents',
  'issueCards',
  'createParentLink',
  'addStudentByTuvoCode',
  'releaseStudent',
  'sendActivity',
  'closeActivity',
  'listOpenActivities',
  'submitResult',
  'listActivityResults',
  'listChildren',
  'linkChild',
  'setConsent',
  'exportChild',
  'deleteChild',
  'childPlacements',
  'releaseChild',
  'hasTeacherPin',
  'setTeacherPin',
  'assignHomework',
  'listClassHomework',
  'markAttendance',
  'listAttendance',
  'assignHomeworkPin',
  'markAttendancePin',
  'linkStudentPin',
  'myHomework',
  'completeHomework',
  'mergeProgress',
  'myConsents',
  'sendTune',
] as const satisfies readonly (keyof CloudOperations)[]

type Operation = (typeof operationNames)[number]

const refused = Object.fromEntries(
  operationNames.map((name) => [name, () => Promise.reject(new CloudError('disabled'))]),
) as Record<Operation, () => Promise<never>>

/** Stands in where no backend is configured: it has no session and sends nothing. */
export const disabledCloudClient: CloudClient = {
  ...refused,
  enabled: false,
  getSession: () => null,
  restore: async () => null,
  adoptSessionFromHash: async () => null,
  refreshStudentClass: async () => {},
  realtimeAuth: async () => null,
  signOut: async () => {},
}

/** The one client that every screen and store uses. */
export const cloudClient: CloudClient = disabledCloudClient
