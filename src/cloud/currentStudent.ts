import { cloudClient } from './client'
import { useCloudSync } from './sync'

/** The student who is signed in, if it is one. */
export function currentStudentId(): string | null {
  const { session } = useCloudSync.getState()
  if (!cloudClient.enabled || session?.role !== 'student') return null
  // While another child signs in, requests already go out in that one's name.
  const isSending = cloudClient.getSession()?.userId === session.userId
  return (isSending && session.student?.studentId) || null
}
