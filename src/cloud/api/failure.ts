import * as z from '@tuvo/theory/zod'
import { CloudError, type CloudErrorCode } from '../error'

const codesByStatus: Partial<Record<number, CloudErrorCode>> = {
  401: 'unauthorized',
  403: 'forbidden',
  404: 'not_found',
  409: 'conflict',
  429: 'locked',
}

/** The failures that a body names by their code. */
const namedCodes: CloudErrorCode[] = [
  ...(['unauthorized', 'forbidden', 'bad_request', 'not_found', 'locked'] as const),
  ...(['invalid', 'invalid_invite', 'invalid_link', 'role_conflict'] as const),
]

/** With these the backend says that it has no such table, procedure or function. */
const missingCodes = ['PGRST202', 'PGRST205', '42883', '42P01']

const failureBody = z.object({
  error: z.optional(z.string()),
  code: z.optional(z.string()),
  retryAfterSeconds: z.optional(z.number()),
})

export function errorCodeForStatus(status: number): CloudErrorCode {
  return codesByStatus[status] ?? (status >= 400 && status < 500 ? 'bad_request' : 'server')
}

/** What went wrong, by the status of an answer and by what its body tells beyond it. */
export async function failure(answer: Response): Promise<CloudError> {
  const body: unknown = await answer.json().catch(() => undefined)
  const { error = '', code = '', retryAfterSeconds } = failureBody.safeParse(body).data ?? {}
  if (missingCodes.includes(code)) return new CloudError('unavailable', retryAfterSeconds)
  const named = error === 'not_parent' ? 'forbidden' : namedCodes.find((known) => known === error)
  return new CloudError(named ?? errorCodeForStatus(answer.status), retryAfterSeconds)
}
