import { type CloudLocale, type CloudSession, cloudClient } from '../../cloud'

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

/** An account whose first registration stopped half-way takes its role now. */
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

export function registerAccount(
  kind: AccountKind,
  fields: AccountFields,
  locale: CloudLocale,
): Promise<CloudSession> {
  const email = fields.email.trim()
  return kind === 'teacher'
    ? cloudClient.registerTeacher(email, fields.password, fields.invite.trim(), locale)
    : cloudClient.registerParent(email, fields.password, locale, linkCodeOf(fields))
}
