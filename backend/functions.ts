import { archiveOf } from './archive'
import { openSession } from './auth'
import type { Query } from './database'
import { remembering } from './known'
import {
  type Answer,
  asCaller,
  asServer,
  type Backend,
  json,
  nameSender,
  Refusal,
  type Request,
  recordIn,
  refusalFrom,
} from './request'

/** What the procedure behind a function answers. */
interface Reply {
  status: number
  body: Record<string, unknown>
}

const procedures: Record<string, string> = {
  'accept-invite': 'fn_accept_invite',
  'parent-signup': 'fn_parent_signup',
  'student-login': 'fn_student_login',
  'issue-cards': 'fn_issue_cards',
  'parent-link': 'fn_parent_link',
  'parent-consent': 'fn_parent_consent',
  'export-my-data': 'fn_export_my_data',
  'delete-child': 'fn_delete_child',
}

async function replyOf(query: Query, procedure: string, ...values: unknown[]): Promise<Reply> {
  const places = values.map((_, index) => `$${index + 1}`).join(', ')
  const [row] = await query(`select public.${procedure}(${places})::text as reply`, values)
  return JSON.parse(row?.reply as string) as Reply
}

async function openTuvoSession({ database, keys }: Backend, request: Request): Promise<Answer> {
  return asServer(database, async (query) => {
    const { body } = await replyOf(query, 'fn_tuvo_giris_al', JSON.stringify(recordIn(request)))
    const found = body.veri as { user_id: string; yeni: boolean } | undefined
    if (!found) return json(body)
    await query(`select set_config('role', 'none', true)`)
    const user = { id: found.user_id, is_anonymous: false }
    const { access_token, refresh_token, expires_in } = await openSession(query, user, keys.secret)
    const oturum = { access_token, refresh_token, expires_in }
    return json({ durum: 'tamam', veri: { oturum, yeni: found.yeni } })
  })
}

async function signChildIn(backend: Backend, request: Request): Promise<Answer> {
  const { caller } = request
  if (!caller) throw new Refusal(401, 'unauthorized')
  const sent = JSON.stringify(recordIn(request))
  const { body } = await asServer(backend.database, async (query) => {
    await nameSender(query, request)
    return replyOf(query, 'fn_tuvo_cocuk_al', sent, caller.sub)
  })
  const child = body.veri as { student_id: string } | undefined
  return child ? remembering(json(body), child.student_id, request, backend) : json(body)
}

/** Removes a deleted child from the database's files, too, before the parent gets the answer. */
async function cleanAfterChild({ database, say }: Backend): Promise<void> {
  await database
    .clean()
    .catch(() => say('A deleted child stays in the files of the database until the next day.'))
}

async function forward(backend: Backend, request: Request): Promise<Answer> {
  const procedure = procedures[request.name]
  if (!procedure) throw new Refusal(404, 'not_found')
  const sent = JSON.stringify(recordIn(request))
  const { status, body } = await asCaller(backend.database, request, (query) =>
    replyOf(query, procedure, sent),
  )
  if (status !== 200) return json(body, status)
  if (request.name === 'export-my-data') return { status, body: archiveOf(body) }
  if (request.name === 'delete-child') await cleanAfterChild(backend)
  if (request.name !== 'student-login') return json(body)
  return remembering(json(body), String(body.student_id), request, backend)
}

const statusErrors: Record<number, string> = {
  401: 'unauthorized',
  403: 'forbidden',
  409: 'conflict',
}

/** Requests under "/functions/v1/". A failure is told as {error}. */
export async function answerFunction(backend: Backend, request: Request): Promise<Answer> {
  if (request.method !== 'POST') throw new Refusal(405, 'method')
  try {
    if (request.name === 'tuvo-giris-al') return await openTuvoSession(backend, request)
    if (request.name === 'tuvo-cocuk-al') return await signChildIn(backend, request)
    return await forward(backend, request)
  } catch (error) {
    const { status, code } = refusalFrom(error, request.caller !== null)
    if (status >= 500) throw error
    return json({ error: statusErrors[status] ?? (status === 404 ? 'not_found' : code) }, status)
  }
}
