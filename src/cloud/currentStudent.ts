import { cloudClient } from './client'
import { useCloudSync } from './sync'

/** The student who is signed in, if it is one. */
export function currentStudentId(): string | null {
  const { session } = useCloudSync.getState()
  const isStudent = cloudClient.enabled && session?.role === 'student'
  return (isStudent && session.student?.studentId) || null
}
