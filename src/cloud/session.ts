export type CloudRole = 'teacher' | 'parent' | 'student'

/** The class a student belongs to. */
export interface StudentBinding {
  studentId: string
  studentCode: string
  classId: string
  className: string
  level: string
  region: string
}

export interface CloudSession {
  accessToken: string
  refreshToken: string
  /** Milliseconds since the epoch, by this device's clock. */
  expiresAt: number
  userId: string
  isAnonymous: boolean
  role: CloudRole | null
  student: StudentBinding | null
}
