import type { LiveActivity } from './activity'
import type { LiveMessage, Percents } from './message'

/** The teacher's copy of an activity, with the latest answers of each student by code. */
export interface TrackedActivity {
  activity: LiveActivity
  closed: boolean
  results: ReadonlyMap<string, Percents>
}

export interface LiveTeacherState {
  /** The codes of the students who are there. */
  online: ReadonlySet<string>
  /** The latest first. */
  activities: readonly TrackedActivity[]
}

export const EMPTY_TEACHER_LIVE: LiveTeacherState = { online: new Set(), activities: [] }

/** Changes an open activity in its place; any other leaves the state as it is. */
function changeOpen(
  state: LiveTeacherState,
  activityId: string,
  change: (tracked: TrackedActivity) => TrackedActivity,
): LiveTeacherState {
  const isMeant = ({ activity, closed }: TrackedActivity) => activity.id === activityId && !closed
  if (!state.activities.some(isMeant)) return state
  const activities = state.activities.map((tracked) =>
    isMeant(tracked) ? change(tracked) : tracked,
  )
  return { ...state, activities }
}

/** An activity that arrives again keeps its answers. */
export function trackActivity(state: LiveTeacherState, activity: LiveActivity): LiveTeacherState {
  if (state.activities.some((tracked) => tracked.activity.id === activity.id)) return state
  const tracked = { activity, closed: false, results: new Map() }
  return { ...state, activities: [tracked, ...state.activities] }
}

export function markActivityClosed(state: LiveTeacherState, activityId: string): LiveTeacherState {
  return changeOpen(state, activityId, (tracked) => ({ ...tracked, closed: true }))
}

/** What the teacher sees after a message. */
export function reduceTeacherLive(state: LiveTeacherState, message: LiveMessage): LiveTeacherState {
  switch (message.t) {
    case 'hello':
      return { ...state, online: new Set([...state.online, message.studentCode]) }
    case 'bye': {
      const others = [...state.online].filter((code) => code !== message.studentCode)
      return { ...state, online: new Set(others) }
    }
    case 'activity':
      return trackActivity(state, message.activity)
    case 'close':
      return markActivityClosed(state, message.activityId)
    case 'result':
      return changeOpen(state, message.activityId, (tracked) => ({
        ...tracked,
        results: new Map([...tracked.results, [message.studentCode, message.percents]]),
      }))
    case 'ping':
      return state
  }
}
