import { type LiveRun, useLessonNews } from '../../../classroom/liveStudent'

/** The state of a run, and what Zunu says if the lesson has moved on meanwhile. */
export function useRunState(run: LiveRun | null) {
  const news = useLessonNews(run?.id ?? null)
  const sent = run?.sent ?? 'idle'
  const isClosed = sent === 'idle' && news === 'live.run.closed'
  return {
    activityId: run?.id ?? null,
    sent,
    isClosed,
    // The notice above the game says why.
    says: isClosed ? 'live.run.back' : news === 'live.inbox.new' ? news : undefined,
    /** The child should now go back to the lesson. */
    isOver: sent !== 'idle' || news !== undefined,
  } as const
}

export type RunState = ReturnType<typeof useRunState>
