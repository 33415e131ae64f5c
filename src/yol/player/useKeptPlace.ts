import { useEffect, useLayoutEffect } from 'react'
import { placeHash } from '../../address'
import { replaceHash } from '../../platform'
import { keepStepsDone, readStepsDone } from '../../store/begunLessons'
import { useYolProgress } from '../../store/yolProgress'

/** Keeps the steps done of a week for the next visit, until the week is finished. */
export function useKeptSteps(week: number | undefined): void {
  useEffect(() => {
    if (week === undefined) return
    for (const step of readStepsDone(week)) useYolProgress.getState().markStepDone(week, step)
    return useYolProgress.subscribe(({ stepsDone }, before) => {
      if (stepsDone[week] !== before.stepsDone[week]) keepStepsDone(week, stepsDone[week])
    })
  }, [week])
}

/** Writes the shown step into the address, so that a reload leads back to it. */
export function useKeptPlace(
  week: number | undefined,
  position: number,
  isHomework: boolean,
): void {
  // Before the step is seen, as it would undo a link that is pressed right then.
  useLayoutEffect(() => {
    if (week !== undefined) replaceHash(placeHash(week, position, isHomework))
  }, [week, position, isHomework])
}
