import type { LiveActivity } from './activity'
import type { LiveMessage } from './message'

/** An activity that has reached the student. */
export interface InboxEntry {
  activity: LiveActivity
  /** The teacher takes no more answers. */
  closed: boolean
  /** An answer was sent, or a step done that takes none. */
  submitted: boolean
  /** Not opened yet. */
  isNew: boolean
}

/** The latest first. */
export type LiveInbox = readonly InboxEntry[]

const flags = ['closed', 'submitted', 'isNew'] as const

export const EMPTY_INBOX: LiveInbox = []

/** Answers the very same inbox when nothing changes. */
function changeEntry(
  inbox: LiveInbox,
  activityId: string,
  change: Partial<Omit<InboxEntry, 'activity'>>,
): LiveInbox {
  const isChanged = (entry: InboxEntry) =>
    entry.activity.id === activityId &&
    flags.some((flag) => change[flag] !== undefined && change[flag] !== entry[flag])
  if (!inbox.some(isChanged)) return inbox
  return inbox.map((entry) => (isChanged(entry) ? { ...entry, ...change } : entry))
}

/** What the student sees after a message. An activity that arrives again stays as it is. */
export function reduceStudentInbox(inbox: LiveInbox, message: LiveMessage): LiveInbox {
  if (message.t === 'close') return changeEntry(inbox, message.activityId, { closed: true })
  if (message.t !== 'activity') return inbox
  const { activity } = message
  if (inbox.some((entry) => entry.activity.id === activity.id)) return inbox
  return [{ activity, closed: false, submitted: false, isNew: true }, ...inbox]
}

export function markInboxOpened(inbox: LiveInbox, activityId: string): LiveInbox {
  return changeEntry(inbox, activityId, { isNew: false })
}

export function markInboxSubmitted(inbox: LiveInbox, activityId: string): LiveInbox {
  return changeEntry(inbox, activityId, { submitted: true, isNew: false })
}

/**
 * Why a student needn't finish what the teacher sent: something newer waits, or this takes no more
 * answers.
 */
export function lessonNews(inbox: LiveInbox, playedId: string | null): 'newer' | 'closed' | null {
  const played = inbox.find(({ activity }) => activity.id === playedId)
  if (!played) return null
  const isNewer = ({ activity, closed, isNew }: InboxEntry) =>
    isNew && !closed && activity.sentAt > played.activity.sentAt
  if (inbox.some(isNewer)) return 'newer'
  return played.closed ? 'closed' : null
}
