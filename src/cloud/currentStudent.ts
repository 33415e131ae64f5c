import { cloudClient } from './client'
import { useCloudSync } from './sync'

/** The student who is signed in, if it is one. */
export function currentStudentId(): string | null {
  const { session } = useCloudSync.getState()
  if (!cloudClient.enabled || session?.role !== 'student') return null
  // While the next one signs in, whatever is sent is already that one's.
  const isSending = cloudClient.getSession()?.userId === session.userId
  return (isSending && session.student?.studentId) || null
}
