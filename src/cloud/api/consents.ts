import * as z from '@tuvo/theory/zod'
import { CONSENT_IDS, type ConsentMap } from '../records'

const consent = z.object({ granted: z.boolean(), at: z.string(), text_version: z.string() })
const consents = z.record(z.string(), z.unknown())

/** What is no sound consent is left out. */
export function readConsents(value: unknown): ConsentMap {
  const stored = consents.safeParse(value).data ?? {}
  return Object.fromEntries(
    CONSENT_IDS.flatMap((id) => {
      const { data } = consent.safeParse(stored[id])
      if (!data) return []
      const { granted, at, text_version: textVersion } = data
      return [[id, { granted, at, textVersion }]]
    }),
  )
}
