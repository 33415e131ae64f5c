import type { CloudClient } from '../operations'
import { accountApi } from './account'
import { classApi } from './classes'
import { Connection, type ConnectionParts } from './connection'
import { lessonApi } from './lessons'
import { liveApi } from './live'
import { parentApi } from './parents'
import { pieceApi } from './pieces'
import { procedures } from './procedures'

/** The client of a real backend. */
export function createBackendClient(parts: ConnectionParts): CloudClient {
  const connection = new Connection(parts)
  const called = procedures(connection)
  const account = accountApi(connection)
  const classes = classApi(connection, called)
  return {
    ...account,
    ...classes,
    ...pieceApi(connection, classes.listStudents),
    ...liveApi(connection),
    ...parentApi(connection, called),
    ...lessonApi(connection, called, account.refreshStudentClass),
    enabled: true,
    getSession: () => connection.getSession(),
    isDeleted: () => connection.isDeleted,
    restore: () => connection.restore(),
    signOut: () => connection.signOut(),
  }
}
