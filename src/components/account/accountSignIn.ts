import { type CloudLocale, type CloudSession, cloudClient, isCloudError } from '../../cloud'

export type AccountKind = 'teacher' | 'parent'

export interface AccountFields extends Record<string, string> {
  email: string
  password: string
  /** Makes a teacher of the account. */
  invite: string
  /** Links a parent with a child. */
  link: string
}

export const noAccountFields: AccountFields = { email: '', password: '', invite: '', link: '' }

const linkCodeOf = ({ link }: AccountFields) => link.trim() || null

/** Signs in. If the registration once stopped halfway, the account gets its role now. */
export async function signInWithPassword(
  kind: AccountKind,
  fields: AccountFields,
  locale: CloudLocale,
): Promise<CloudSession> {
  const session = await cloudClient.signIn(fields.email.trim(), fields.password)
  if (session.role) return session
  if (kind === 'parent') return cloudClient.joinAsParent(locale, linkCodeOf(fields))
  const invite = fields.invite.trim()
  return invite ? cloudClient.acceptInvite(invite, locale) : session
}

function register(
  kind: AccountKind,
  fields: AccountFields,
  locale: CloudLocale,
): Promise<CloudSession> {
  const email = fields.email.trim()
  return kind === 'teacher'
    ? cloudClient.registerTeacher(email, fields.password, fields.invite.trim(), locale)
    : cloudClient.registerParent(email, fields.password, locale, linkCodeOf(fields))
}

/**
 * Registers an account. With a mistyped code the account is made, but gets no role. So if the
 * address is taken, the next try signs in.
 */
export async function registerAccount(
  ...details: Parameters<typeof register>
): Promise<CloudSession> {
  try {
    return await register(...details)
  } catch (refusal) {
    if (!isCloudError(refusal, 'bad_request')) throw refusal
    return signInWithPassword(...details).catch((error) => {
      throw isCloudError(error, 'invalid') ? refusal : error
    })
  }
}
