import { builtInCloudConfig } from './config'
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
  'isSignInKnown',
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
  'listClosedActivities',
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
type Call = (...inputs: unknown[]) => Promise<unknown>

/** Makes all operations of the client from their names. */
const eachOperation = (callOf: (name: Operation) => Call) =>
  Object.fromEntries(operationNames.map((name) => [name, callOf(name)])) as unknown as Pick<
    CloudClient,
    Operation
  >

/** Stands in where no backend is configured: it has no session and sends nothing. */
export const disabledCloudClient: CloudClient = {
  ...eachOperation(() => () => Promise.reject(new CloudError('disabled'))),
  enabled: false,
  getSession: () => null,
  isDeleted: () => false,
  restore: async () => null,
  adoptSessionFromHash: async () => null,
  refreshStudentClass: async () => {},
  realtimeAuth: async () => null,
  signOut: async () => {},
}

/**
 * A client that loads its code when it is first asked for something, so that no screen waits for
 * it.
 */
export function lateCloudClient(load: () => Promise<CloudClient>): CloudClient {
  let client: CloudClient | undefined
  let loading: Promise<CloudClient> | undefined

  async function loaded(): Promise<CloudClient> {
    loading ??= load()
    try {
      client = await loading
      return client
    } catch {
      loading = undefined
      throw new CloudError('offline')
    }
  }

  return {
    ...eachOperation(
      (name) =>
        async (...inputs) =>
          ((await loaded())[name] as Call)(...inputs),
    ),
    enabled: true,
    getSession: () => client?.getSession() ?? null,
    isDeleted: () => client?.isDeleted() ?? false,
    restore: async () => (await loaded()).restore(),
    adoptSessionFromHash: async (hash, binding) =>
      (await loaded()).adoptSessionFromHash(hash, binding),
    refreshStudentClass: async () => (await loaded()).refreshStudentClass(),
    realtimeAuth: async () => (await loaded()).realtimeAuth(),
    signOut: async () => (await loaded()).signOut(),
  }
}

function createCloudClient(): CloudClient {
  const config = builtInCloudConfig()
  if (!config) return disabledCloudClient
  return lateCloudClient(async () => {
    const { connectBackend } = await import('./api/connect')
    return connectBackend(config)
  })
}

/** The one client that every screen and store uses. */
export const cloudClient: CloudClient = createCloudClient()
