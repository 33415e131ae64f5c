import { useEffect } from 'react'
import { historyState, isRecord, replaceHash } from '../../platform'
import { useYolProgress } from '../../store/yolProgress'
import { placeHash } from '../route'

function keptSteps(): number[] {
  const state = historyState()
  const steps = isRecord(state) && Array.isArray(state.doneSteps) ? state.doneSteps : []
  return steps.filter((step) => Number.isInteger(step))
}

/** The address remembers where the child is and what is done: a reload leads back to it. */
export function useKeptPlace(week: number, position: number, isHomework: boolean): void {
  const doneSteps = useYolProgress(({ stepsDone }) => stepsDone[week])

  useEffect(() => {
    for (const step of keptSteps()) useYolProgress.getState().markStepDone(week, step)
  }, [week])

  useEffect(() => {
    replaceHash(placeHash(week, position, isHomework), { doneSteps })
  }, [week, position, isHomework, doneSteps])
}
