import { encodeShareCode, playableSetItems } from '@tuvo/kiremo'
import { stepFromActivity } from '@tuvo/lessons'
import { useEffect } from 'react'
import { findInboxActivity, type LiveRun, useLiveStudent } from '../../../classroom/liveStudent'
import type { Dictation, SetProgress } from '../dictation/useDictation'
import { usePendingRun } from './usePendingRun'
import { useRunState } from './useRunState'

/** Whether these are the questions that the teacher sent, and not another set. */
function answersRun({ id }: LiveRun, { items }: SetProgress): boolean {
  const activity = findInboxActivity(useLiveStudent.getState().inbox, id)
  const step = activity && stepFromActivity(activity)
  if (step?.kind !== 'dictation_set') return false
  return JSON.stringify(playableSetItems(step.set)) === JSON.stringify(items)
}

function sendResult(finished: SetProgress): void {
  const { run, submit } = useLiveStudent.getState()
  if (run?.rounds === 0 && run.sent === 'idle' && answersRun(run, finished))
    void submit(run.id, [...finished.results])
}

/** Opens the set that a teacher sent, and sends back how the child did. */
export function useLiveDictationRun({ isReady, openSet, progress, ending }: Dictation) {
  const run = useLiveStudent((state) => (state.run?.rounds === 0 ? state.run : null))
  // The result is sent as soon as all questions are answered: the child may not look at the
  // results.
  const isFinished = ending === 'setFinished' || progress?.results.every((known) => known !== null)
  const finished = isFinished ? progress : null

  usePendingRun(isReady, (activity) => {
    const step = stepFromActivity(activity)
    if (step.kind === 'dictation_set' && openSet(encodeShareCode(step.set)).ok)
      useLiveStudent.getState().beginRun(activity.id)
  })

  useEffect(() => {
    if (finished) sendResult(finished)
  }, [finished])

  const state = useRunState(run)
  const hasLeft = state.sent === 'idle' && (progress === null || ending === 'finished')
  // The set waits in the lesson for a child who ended it, or went on to other questions.
  return run && hasLeft ? { ...state, isOver: true, says: 'live.run.back' as const } : state
}
