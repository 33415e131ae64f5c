import { type LiveRun, useLessonNews } from '../../../classroom/liveStudent'

/** How far a run is, and what Zunu says once the lesson has moved on without it. */
export function useRunState(run: LiveRun | null) {
  const news = useLessonNews(run?.id ?? null)
  const sent = run?.sent ?? 'idle'
  const isClosed = sent === 'idle' && news === 'live.run.closed'
  return {
    activityId: run?.id ?? null,
    sent,
    isClosed,
    // Why stands above the game.
    says: isClosed ? 'live.run.back' : news === 'live.inbox.new' ? news : undefined,
    /** The way back to the lesson is the way on. */
    isOver: sent !== 'idle' || news !== undefined,
  } as const
}

export type RunState = ReturnType<typeof useRunState>
