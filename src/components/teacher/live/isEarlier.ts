import { localDateKey, type TrackedActivity } from '@tuvo/lessons'

/** Whether an activity belongs to a lesson of an earlier day. */
export function isEarlier({ activity, closed }: TrackedActivity): boolean {
  return closed && localDateKey(new Date(activity.sentAt)) !== localDateKey(new Date())
}
