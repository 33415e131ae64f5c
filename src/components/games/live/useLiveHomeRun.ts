import { type HomeGameSettings, homeGameSettingsFromActivity } from '@tuvo/lessons'
import { useLiveStudent } from '../../../classroom/liveStudent'
import { usePendingRun } from './usePendingRun'
import { useRunState } from './useRunState'

/** The rounds of the home game that a teacher sent; `start` begins them at their level and scale. */
export function useLiveHomeRun(start: (settings: HomeGameSettings) => void) {
  const run = useLiveStudent((state) => (state.run?.rounds ? state.run : null))
  const report = useLiveStudent((state) => state.reportRound)
  usePendingRun(true, (activity) => {
    const settings = homeGameSettingsFromActivity(activity)
    if (!settings) return
    useLiveStudent.getState().beginRun(activity.id, settings.rounds)
    start(settings)
  })
  return {
    ...useRunState(run),
    rounds: run?.rounds ?? 0,
    answered: run?.answers.length ?? 0,
    /** Tells whether the child was right; ignored outside a run. */
    report,
  }
}
