import { localDateKey, type TrackedActivity } from '@tuvo/lessons'

/** The lesson in which it was sent was on another day. */
export function isEarlier({ activity, closed }: TrackedActivity): boolean {
  return closed && localDateKey(new Date(activity.sentAt)) !== localDateKey(new Date())
}
