import * as z from '@tuvo/theory/zod'
import { getSetting, replaceDeviceSetting } from '../db'

const SESSION_KEY = 'cloudSession'

const text = z.string().check(z.minLength(1))

export const studentBindingSchema = z.object({
  studentId: text,
  studentCode: text,
  classId: text,
  className: z.string(),
  level: z.string(),
  region: z.string(),
})

const cloudRole = z.enum(['teacher', 'parent', 'student'])

const sessionSchema = z.object({
  accessToken: text,
  refreshToken: text,
  /** Milliseconds since the epoch, by this device's clock. */
  expiresAt: z.number(),
  userId: text,
  isAnonymous: z.boolean(),
  /** Null for an account that has not taken a role yet. */
  role: z.nullable(cloudRole),
  /** Of students only. */
  student: z.nullable(studentBindingSchema),
})

export type CloudRole = z.infer<typeof cloudRole>
/** The class a student belongs to. */
export type StudentBinding = z.infer<typeof studentBindingSchema>
export type CloudSession = z.infer<typeof sessionSchema>

/** Keeps the session for the next visit. */
export interface SessionStore {
  load(): Promise<CloudSession | null>
  save(session: CloudSession | null): Promise<unknown>
}

export const cloudSessionStore: SessionStore = {
  load: async () => sessionSchema.safeParse(await getSetting(SESSION_KEY)).data ?? null,
  // Whatever happens, the session of the child before must not come back at the next start.
  save: (session) => replaceDeviceSetting(SESSION_KEY, session),
}
