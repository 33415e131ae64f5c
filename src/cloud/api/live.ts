import type { LiveActivity } from '@tuvo/lessons'
import * as z from '@tuvo/theory/zod'
import { CloudError } from '../error'
import type { LiveOperations } from '../operations'
import { enc, readRows } from './answers'
import type { Connection } from './connection'

const activityRow = z.object({
  id: z.string(),
  kind: z.string(),
  payload: z.unknown(),
  sent_at: z.string(),
})
const resultRow = z.object({ payload: z.unknown() })

/** The rules of the lessons are large, and most children are never in a live lesson. */
const loadRules = () => import('../live/rows')

export function liveApi(connection: Connection): LiveOperations {
  async function listActivities(classId: string, closedAt: string): Promise<LiveActivity[]> {
    const filter = `class_id=eq.${enc(classId)}&closed_at=${closedAt}&order=sent_at.desc&limit=20`
    const answer = await connection.json(
      `/rest/v1/activities?select=id,kind,payload,sent_at&${filter}`,
    )
    const { activityFromRow } = await loadRules()
    return readRows(activityRow, answer).flatMap((row) => activityFromRow(row) ?? [])
  }

  return {
    async sendActivity(classId, { kind, payload }) {
      const answer = await connection.json('/rest/v1/activities', {
        method: 'POST',
        body: { class_id: classId, kind, payload },
        prefer: 'return=representation',
      })
      const { activityFromRow } = await loadRules()
      const sent = activityFromRow(readRows(activityRow, answer)[0])
      if (!sent) throw new CloudError('server')
      return sent
    },

    async closeActivity(activityId) {
      await connection.json(`/rest/v1/activities?id=eq.${enc(activityId)}`, {
        method: 'PATCH',
        body: { closed_at: new Date(connection.now()).toISOString() },
        prefer: 'return=minimal',
      })
    },

    listOpenActivities: (classId) => listActivities(classId, 'is.null'),
    listClosedActivities: (classId) => listActivities(classId, 'not.is.null'),

    async submitResult(activityId, studentCode, percents) {
      const studentId = connection.getSession()?.student?.studentId
      if (!studentId) throw new CloudError('forbidden')
      await connection.json('/rest/v1/activity_results', {
        method: 'POST',
        body: {
          activity_id: activityId,
          student_id: studentId,
          payload: { studentCode, percents },
        },
        prefer: 'return=minimal',
      })
    },

    async listActivityResults(activityId) {
      const answer = await connection.json(
        `/rest/v1/activity_results?select=payload&activity_id=eq.${enc(activityId)}&order=created_at.asc`,
      )
      const { resultFromPayload } = await loadRules()
      return readRows(resultRow, answer).flatMap(({ payload }) => resultFromPayload(payload) ?? [])
    },
  }
}
