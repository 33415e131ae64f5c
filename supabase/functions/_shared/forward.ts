// The hosted project's functions only carry a request to the procedure that does the work.

declare const Deno: {
  env: { get(name: string): string | undefined }
  serve(answer: (request: Request) => Promise<Response>): void
}

const crossOrigin = {
  'access-control-allow-origin': '*',
  'access-control-allow-headers': 'apikey, authorization, content-type',
}

export type Archive = (data: Record<string, unknown>) => BodyInit

const fail = (error: string, status: number) =>
  Response.json({ error }, { status, headers: crossOrigin })

/**
 * Calls the procedure with the caller's own token. Answers with JSON, or with a zip file if
 * "archive" is given.
 */
export async function forward(
  project: string,
  procedure: string,
  request: Request,
  archive?: Archive,
): Promise<Response> {
  if (request.method === 'OPTIONS') return new Response(null, { status: 204, headers: crossOrigin })
  const sent = await request.json().catch(() => null)
  if (typeof sent !== 'object' || sent === null) return fail('bad_request', 400)
  const answer = await fetch(`${project}/rest/v1/rpc/${procedure}`, {
    method: 'POST',
    headers: {
      apikey: request.headers.get('apikey') ?? '',
      authorization: request.headers.get('authorization') ?? '',
      'content-type': 'application/json',
    },
    body: JSON.stringify({ p: sent }),
  })
  if (answer.status === 401) return fail('unauthorized', 401)
  if (!answer.ok) return fail('server', answer.status)
  const { status, body } = await answer.json()
  return archive && status === 200
    ? new Response(archive(body), {
        headers: { ...crossOrigin, 'content-type': 'application/zip' },
      })
    : Response.json(body, { status, headers: crossOrigin })
}

export const serve = (procedure: string, archive?: Archive) =>
  Deno.serve((request) => forward(Deno.env.get('SUPABASE_URL') ?? '', procedure, request, archive))
