import type { LiveMessage } from '@tuvo/lessons'
import * as z from '@tuvo/theory/zod'
import { activityFromRow, resultFromPayload } from './rows'

const changeSchema = z.object({
  data: z.object({
    table: z.string(),
    type: z.string(),
    record: z.record(z.string(), z.unknown()),
  }),
})

/** What a changed row of the backend means for the lesson; null when it means nothing. */
export function messageFromChange(payload: unknown): LiveMessage | null {
  const { data: change } = changeSchema.safeParse(payload)
  if (!change) return null
  const { table, type, record } = change.data
  switch (`${type} ${table}`) {
    case 'INSERT activities': {
      const activity = activityFromRow(record)
      return activity && { t: 'activity', activity }
    }
    case 'UPDATE activities': {
      const { id, closed_at } = record
      const isClosed = typeof id === 'string' && typeof closed_at === 'string'
      return isClosed ? { t: 'close', activityId: id } : null
    }
    case 'INSERT activity_results': {
      const result = resultFromPayload(record.payload)
      const { activity_id: activityId } = record
      return result && typeof activityId === 'string'
        ? { t: 'result', activityId, ...result }
        : null
    }
    default:
      return null
  }
}
