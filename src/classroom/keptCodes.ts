import * as z from '@tuvo/theory/zod'
import { readJson, safeSession, writeJson } from '../platform'

// Without a server nobody signs in: the window keeps the codes that a child has typed, for a reload.

const KEY = 'ravelo.live.codes'

const schema = z.object({ joinCode: z.string(), studentCode: z.string() })

export function keepCodes(codes: z.infer<typeof schema> | null): void {
  if (codes) writeJson(KEY, codes, safeSession)
  else safeSession.remove(KEY)
}

export const keptCodes = () => schema.safeParse(readJson(KEY, safeSession)).data
