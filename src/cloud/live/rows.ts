import { type LiveActivity, liveActivitySchema, type Percents, percentsSchema } from '@tuvo/lessons'
import * as z from '@tuvo/theory/zod'

const activityRow = z.object({
  id: z.unknown(),
  kind: z.unknown(),
  payload: z.unknown(),
  sent_at: z.optional(z.unknown()),
})
const resultPayload = z.object({ studentCode: z.string(), percents: z.unknown() })

/** A row of the table "activities"; null when it is not an activity. */
export function activityFromRow(row: unknown): LiveActivity | null {
  const { data } = activityRow.safeParse(row)
  if (!data) return null
  const { id, kind, payload, sent_at } = data
  const sentAt = Date.parse(String(sent_at)) || 0
  const read = liveActivitySchema.safeParse({ id, sentAt, kind, payload })
  return read.success ? read.data : null
}

/** What a row of the table "activity_results" holds; null when it is not a result. */
export function resultFromPayload(
  payload: unknown,
): { studentCode: string; percents: Percents } | null {
  const { data } = resultPayload.safeParse(payload)
  const percents = percentsSchema.safeParse(data?.percents)
  return data && percents.success
    ? { studentCode: data.studentCode, percents: percents.data }
    : null
}
