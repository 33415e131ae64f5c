import { useCallback, useState } from 'react'
import { addStepDone, type StepsDone, useYolProgress } from '../../store/yolProgress'

/** The steps done of a week. Those that a class plays are forgotten with the screen. */
export function useStepsDone(week: number, index: number, isGuest: boolean) {
  const own = useYolProgress((state) => state.stepsDone)
  const [guests, setGuests] = useState<StepsDone>({})
  const markDone = useCallback(() => {
    if (isGuest) setGuests((stepsDone) => addStepDone(stepsDone, week, index))
    else useYolProgress.getState().markStepDone(week, index)
  }, [week, index, isGuest])
  return { doneSteps: (isGuest ? guests : own)[week], markDone }
}
