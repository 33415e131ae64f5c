import * as z from '@tuvo/theory/zod'
import { answerLimit } from '../answerLimit'
import type { CloudConfig } from '../config'
import { CloudError, isCloudError } from '../error'
import type { CloudSession, SessionStore } from '../session'
import { errorCodeForStatus, failure } from './failure'

/** A session that ends within this time is renewed before it is used. */
const REFRESH_MARGIN_MS = 30_000
/** The backend's status for a child that was deleted. */
const GONE = 410

const authTokens = z.object({
  access_token: z.string().check(z.minLength(1)),
  refresh_token: z.string().check(z.minLength(1)),
  expires_in: z.number(),
  user: z.object({
    id: z.string().check(z.minLength(1)),
    is_anonymous: z.optional(z.boolean()),
  }),
})

export interface RequestOptions {
  method?: 'GET' | 'POST' | 'PATCH' | 'DELETE'
  body?: unknown
  /** What the answer should hold. */
  prefer?: string
  /** Sends the public key instead of the session's token. */
  anonymous?: boolean
  /** Sends this token, whose session isn't in use yet. */
  token?: string
}

export interface ConnectionParts {
  config: CloudConfig
  store: SessionStore
  fetchImpl: typeof fetch
  /** Milliseconds since the epoch. */
  now: () => number
}

/**
 * Whether the answer is a web page. The backend never sends one, but networks do that want a
 * sign-in of their own.
 */
const isForeignPage = ({ status, headers }: Response) =>
  status < 500 && /^text\/html/i.test(headers.get('content-type') ?? '')

/** Holds the signed-in session, and sends every request. */
export class Connection {
  readonly config: CloudConfig
  readonly now: () => number
  /** The last sign-in was that of a child who has been deleted. */
  isDeleted = false
  private readonly store: SessionStore
  private readonly fetchImpl: typeof fetch
  private session: CloudSession | null = null
  /** The session that is signing in. A sign-out cancels it. */
  private entering: CloudSession | undefined
  private renewal: { userId: string; result: Promise<CloudSession> } | undefined

  constructor({ config, store, fetchImpl, now }: ConnectionParts) {
    this.config = config
    this.store = store
    this.fetchImpl = fetchImpl
    this.now = now
  }

  getSession(): CloudSession | null {
    return this.session
  }

  /** The session; fails if nobody is signed in. */
  requireSession(): CloudSession {
    if (!this.session) throw new CloudError('unauthorized')
    return this.session
  }

  /**
   * Takes a new session once `identify` has told whose it is. Until then, and if that fails, the
   * session before stays. Of two that sign in at once the later one wins.
   */
  async enter(
    session: CloudSession,
    identify: (token: string) => Promise<Partial<CloudSession>>,
  ): Promise<CloudSession> {
    this.entering = session
    try {
      const known = { ...session, ...(await identify(session.accessToken)) }
      if (this.entering !== session) throw new CloudError('unauthorized')
      return await this.setSession(known)
    } catch (error) {
      void this.end(session)
      throw error
    }
  }

  private async setSession<Session extends CloudSession | null>(
    session: Session,
  ): Promise<Session> {
    this.session = session
    await this.store.save(session)
    return session
  }

  /**
   * Changes the session of an account. On a shared tablet the next child may have signed in
   * meanwhile, whose session must stay as it is.
   */
  async updateSession(userId: string, change: Partial<CloudSession>): Promise<CloudSession> {
    const session = this.requireSession()
    if (session.userId !== userId) throw new CloudError('unauthorized')
    return this.setSession({ ...session, ...change })
  }

  /** The session of the last visit. Without a network it stays, whatever its age. */
  async restore(): Promise<CloudSession | null> {
    if (this.session) return this.session
    const stored = await this.store.load()
    if (this.session || !stored) return this.session
    this.session = stored
    try {
      await this.accessToken()
    } catch (error) {
      // Only a refusal by the backend ends a sign-in, and not a server that fails for a moment.
      if (isCloudError(error, 'invalid') && this.session === stored) await this.setSession(null)
    }
    return this.session
  }

  async signOut(): Promise<void> {
    const { session } = this
    this.entering = undefined
    await this.setSession(null)
    if (session) await this.end(session)
  }

  /**
   * Tells the backend that a session has ended. It may fail, as this device has forgotten the
   * session already.
   */
  private async end({ accessToken }: CloudSession): Promise<void> {
    await this.send('/auth/v1/logout', { method: 'POST' }, accessToken).catch(() => {})
  }

  private isFresh({ expiresAt }: CloudSession): boolean {
    return expiresAt - this.now() > REFRESH_MARGIN_MS
  }

  /** A token that is still good for a while. */
  async accessToken(): Promise<string> {
    const session = this.requireSession()
    return this.isFresh(session) ? session.accessToken : this.renewedToken()
  }

  /**
   * Renews the token, only once for all who ask at the same time. A token that another window has
   * renewed will do, too, unless the backend itself has to confirm the sign-in (`mustBeKnown`).
   */
  async renewedToken(mustBeKnown = false): Promise<string> {
    const session = this.requireSession()
    const { userId } = session
    if (mustBeKnown || this.renewal?.userId !== userId) {
      const result = this.refresh(session, mustBeKnown).finally(() => {
        if (this.renewal?.result === result) this.renewal = undefined
      })
      this.renewal = { userId, result }
    }
    return (await this.renewal.result).accessToken
  }

  /**
   * Renews the session with the newest refresh token. Other windows of this device share the
   * session and may have renewed it. Each token can be used only once, and an old one would end the
   * sign-in everywhere.
   */
  private async refresh(session: CloudSession, mustBeKnown: boolean): Promise<CloudSession> {
    const { userId, expiresAt } = session
    const stored = await this.store.load()
    if (stored && stored.userId !== userId) throw new CloudError('unauthorized')
    const newest = stored && stored.expiresAt > expiresAt ? stored : session
    const isRenewed = !mustBeKnown && newest !== session && this.isFresh(newest)
    const { role, student, ...renewed } = isRenewed
      ? newest
      : await this.authCall('/auth/v1/token?grant_type=refresh_token', {
          refresh_token: newest.refreshToken,
        })
    return this.updateSession(userId, renewed)
  }

  /** Signs in, signs up or renews. The session it answers with is not in use yet. */
  async authCall(path: string, body: object): Promise<CloudSession> {
    const answer = await this.raw(path, { method: 'POST', body, anonymous: true })
    const { ok, status } = answer
    this.isDeleted = status === GONE
    if (!ok) {
      const isRefused = [400, 401, GONE].includes(status)
      throw new CloudError(isRefused ? 'invalid' : errorCodeForStatus(status))
    }
    const { data } = authTokens.safeParse(await answer.json().catch(() => undefined))
    if (!data) throw new CloudError('confirm_email')
    return {
      accessToken: data.access_token,
      refreshToken: data.refresh_token,
      expiresAt: this.now() + data.expires_in * 1000,
      userId: data.user.id,
      isAnonymous: data.user.is_anonymous === true,
      role: null,
      student: null,
    }
  }

  /** Answers whatever the backend answers. */
  async raw(path: string, options: RequestOptions = {}): Promise<Response> {
    const given = options.anonymous ? this.config.anonKey : options.token
    if (given) return this.send(path, options, given)
    const { userId } = this.requireSession()
    const token = await this.accessToken()
    const answer = await this.send(path, options, token)
    if (answer.status !== 401 || this.session?.userId !== userId) return answer
    // If the clock of the device or of the backend has jumped, only the token has ended.
    const isUsed = this.session.accessToken === token
    const next = await (isUsed ? this.renewedToken() : this.accessToken()).catch(() => null)
    return next && this.session?.userId === userId ? this.send(path, options, next) : answer
  }

  /** The value of a successful answer; null when it is empty. */
  async json(path: string, options?: RequestOptions): Promise<unknown> {
    const answer = await this.raw(path, options)
    if (!answer.ok) throw await failure(answer)
    const text = await answer.text().catch(() => {
      throw new CloudError('offline')
    })
    return text ? JSON.parse(text) : null
  }

  /** Calls a server function. */
  invoke(name: string, body: object, token?: string): Promise<unknown> {
    return this.json(`/functions/v1/${name}`, { method: 'POST', body, token })
  }

  async send(
    path: string,
    { method = 'GET', body, prefer }: RequestOptions,
    token: string,
  ): Promise<Response> {
    const headers: Record<string, string> = {
      apikey: this.config.anonKey,
      authorization: `Bearer ${token}`,
    }
    if (body !== undefined) headers['content-type'] = 'application/json'
    if (prefer) headers.prefer = prefer
    const answer = await this.fetchImpl(`${this.config.url}${path}`, {
      method,
      headers,
      body: body === undefined ? undefined : JSON.stringify(body),
      signal: answerLimit(),
    }).catch(() => undefined)
    if (!answer || isForeignPage(answer)) throw new CloudError('offline')
    return answer
  }
}
