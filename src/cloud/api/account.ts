import * as z from '@tuvo/theory/zod'
import { CloudError, isCloudError } from '../error'
import type { CloudClient, SignInOperations } from '../operations'
import { type CloudRole, type CloudSession, studentBindingSchema } from '../session'
import { enc } from './answers'
import type { Connection } from './connection'
import { errorCodeForStatus } from './failure'

const HOUR_SECONDS = 3600

const userAnswer = z.object({ id: z.string(), is_anonymous: z.optional(z.unknown()) })
const loginAnswer = z.object({
  student_id: z.string(),
  student_code: z.string(),
  class_id: z.string(),
  class_name: z.string(),
  level: z.string(),
  region: z.string(),
})
const classOfStudent = z.array(z.object({ class_id: z.string() }))
const classDetails = z.array(z.object({ name: z.string(), level: z.string(), region: z.string() }))

/** The student's class as a server function tells it; undefined when something is missing. */
export function readBinding(answer: unknown) {
  const { data } = loginAnswer.safeParse(answer)
  if (!data) return undefined
  return studentBindingSchema.safeParse({
    studentId: data.student_id,
    studentCode: data.student_code,
    classId: data.class_id,
    className: data.class_name,
    level: data.level,
    region: data.region,
  }).data
}

export type AccountApi = SignInOperations &
  Pick<CloudClient, 'adoptSessionFromHash' | 'refreshStudentClass' | 'realtimeAuth'>

/** Signing in and up, roles, and the class of a signed-in student. */
export function accountApi(connection: Connection): AccountApi {
  async function fetchRole(token?: string): Promise<{ role: CloudRole | null }> {
    const answer = await connection.json('/rest/v1/profiles?select=role', { token })
    const role = Array.isArray(answer) ? answer[0]?.role : undefined
    return { role: role === 'teacher' || role === 'parent' ? role : null }
  }

  async function withRole({ userId }: CloudSession): Promise<CloudSession> {
    return connection.updateSession(userId, await fetchRole())
  }

  async function signUp(email: string, password: string): Promise<void> {
    const session = await connection.authCall('/auth/v1/signup', { email, password })
    await connection.enter(session, async () => ({ role: null }))
  }

  /** The account behind a token that is not in use yet; null when it is not accepted. */
  async function userOf(token: string) {
    try {
      const answer = await connection.send('/auth/v1/user', {}, token)
      const { data } = userAnswer.safeParse(answer.ok ? await answer.json() : undefined)
      return data ? { userId: data.id, isAnonymous: data.is_anonymous === true } : null
    } catch {
      return null
    }
  }

  const account: AccountApi = {
    async signIn(email, password) {
      const path = '/auth/v1/token?grant_type=password'
      const session = await connection.authCall(path, { email, password })
      return connection.enter(session, fetchRole)
    },

    async registerTeacher(email, password, inviteCode, locale) {
      await signUp(email, password)
      return account.acceptInvite(inviteCode, locale)
    },

    async registerParent(email, password, locale, linkCode) {
      await signUp(email, password)
      return account.joinAsParent(locale, linkCode)
    },

    async acceptInvite(code, locale) {
      const session = connection.requireSession()
      await connection.invoke('accept-invite', { code, locale })
      return withRole(session)
    },

    async joinAsParent(locale, linkCode) {
      const session = connection.requireSession()
      await connection.invoke('parent-signup', linkCode ? { locale, linkCode } : { locale })
      return withRole(session)
    },

    async sendMagicLink(email, redirectTo) {
      const answer = await connection.raw(`/auth/v1/otp?redirect_to=${enc(redirectTo)}`, {
        method: 'POST',
        body: { email, create_user: false },
        anonymous: true,
      })
      if (!answer.ok) throw new CloudError(errorCodeForStatus(answer.status))
    },

    async signInStudent(joinCode, studentCode, card) {
      const session = await connection.authCall('/auth/v1/signup', { data: {} })
      return connection.enter(session, async (token) => {
        const codes = { joinCode, studentCode, card }
        const student = readBinding(await connection.invoke('student-login', codes, token))
        if (!student) throw new CloudError('server')
        return { role: 'student', student }
      })
    },

    async isSignInKnown() {
      if (!(await connection.restore())) return false
      try {
        const { status } = await connection.send(
          '/auth/v1/user',
          {},
          await connection.accessToken(),
        )
        // If a clock has jumped, only the token has ended, and not the sign-in.
        if (status === 401 || status === 403) await connection.renewedToken(true)
        return true
      } catch (error) {
        if (isCloudError(error, 'invalid')) return false
        throw error
      }
    },

    async adoptSessionFromHash(hash, binding) {
      // A link from an e-mail adds its tokens behind the fragment that the address has already.
      const tokens = new URLSearchParams(hash.slice(hash.lastIndexOf('#') + 1))
      const accessToken = tokens.get('access_token')
      const refreshToken = tokens.get('refresh_token')
      const user = accessToken && refreshToken ? await userOf(accessToken) : null
      if (!accessToken || !refreshToken || !user) return null
      const seconds = Number(tokens.get('expires_in') ?? HOUR_SECONDS)
      const lifetime = Number.isFinite(seconds) ? seconds : HOUR_SECONDS
      const session: CloudSession = {
        accessToken,
        refreshToken,
        expiresAt: connection.now() + lifetime * 1000,
        ...user,
        role: null,
        student: null,
      }
      return connection.enter(session, async (token) =>
        binding ? { role: 'student', student: binding } : fetchRole(token),
      )
    },

    async refreshStudentClass() {
      const { userId, role, student } = connection.getSession() ?? {}
      if (!userId || role !== 'student' || !student) return
      const own = await connection.json('/rest/v1/students?select=class_id')
      const classId = classOfStudent.safeParse(own).data?.[0]?.class_id
      if (!classId) return
      const details = await connection.json(
        `/rest/v1/classes?select=name,level,region&id=eq.${enc(classId)}`,
      )
      const found = classDetails.safeParse(details).data?.[0]
      if (!found) return
      const { name: className, level, region } = found
      await connection.updateSession(userId, {
        student: { ...student, classId, className, level, region },
      })
    },

    async realtimeAuth() {
      if (!connection.getSession()) return null
      const { url, anonKey } = connection.config
      const socketUrl = `${url.replace(/^http/, 'ws')}/realtime/v1/websocket`
      return { socketUrl, anonKey, accessToken: await connection.accessToken() }
    },
  }
  return account
}
