import { CloudError, isCloudError } from '../error'
import type { Connection, RequestOptions } from './connection'

export interface Procedures {
  json(path: string, options?: RequestOptions): Promise<unknown>
  rpc(name: string, inputs: object): Promise<unknown>
}

/** Remembers what an older backend doesn't have, instead of asking for it again and again. */
export function procedures(connection: Connection): Procedures {
  const missing = new Set<string>()

  async function json(path: string, options?: RequestOptions): Promise<unknown> {
    const [table = path] = path.split('?')
    if (missing.has(table)) throw new CloudError('unavailable')
    try {
      return await connection.json(path, options)
    } catch (error) {
      if (isCloudError(error, 'unavailable')) missing.add(table)
      throw error
    }
  }

  return {
    json,
    rpc: (name, inputs) => json(`/rest/v1/rpc/${name}`, { method: 'POST', body: inputs }),
  }
}
