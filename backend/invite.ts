import { request as askPlainly } from 'node:http'
import { request as askSecurely } from 'node:https'
import type { Database } from './database'
import { type Keys, signToken } from './tokens'

export async function newInvite(database: Database): Promise<string> {
  const [row] = await database.transaction((query) => query('select public.new_invite() as code'))
  return row?.code as string
}

/** Asks the server that runs on this machine: only it may work with the data. */
export function inviteFrom(address: string, { secret, publicKey }: Keys): Promise<string> {
  const exp = Math.floor(Date.now() / 1000) + 60
  const sub = '00000000-0000-0000-0000-000000000000'
  const claims = { sub, role: 'service_role', is_anonymous: false, session_id: sub, exp } as const
  const headers = { apikey: publicKey, authorization: `Bearer ${signToken(claims, secret)}` }
  const ask = address.startsWith('https:') ? askSecurely : askPlainly
  return new Promise((resolve, reject) => {
    // Its own certificate needn't be known to this machine.
    const options = { method: 'POST', headers, rejectUnauthorized: false }
    const asked = ask(`${address}/rest/v1/rpc/new_invite`, options, async (answer) => {
      let text = ''
      for await (const part of answer.setEncoding('utf8')) text += part
      if (answer.statusCode === 200) resolve(JSON.parse(text) as string)
      else reject(new Error(`The server answered ${answer.statusCode}`))
    })
    asked.on('error', reject)
    asked.end('{}')
  })
}
