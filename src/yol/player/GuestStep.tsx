import type { LessonPack } from '@tuvo/lessons'
import { useEffect, useRef } from 'react'
import { useLiveStudent } from '../../classroom/liveStudent'
import { clearLessonPieceDrafts, guestLessonId } from '../compose/drafts'
import { StepScreen } from './StepScreen'

interface GuestStepProps {
  pack: LessonPack
  /** The step's place in the pack. */
  index: number
  backTo: string
}

/**
 * One step that a class plays in its live lesson. It opens whatever the child has reached on its
 * own path, changes nothing there, and leads back to the lesson.
 */
export function GuestStep({ pack, index, backTo }: GuestStepProps) {
  const { week, steps } = pack
  const place = Math.min(index, steps.length - 1)
  const isOver = useRef(false)
  // Only now: when the editor goes, just before this, it writes its piece down once more.
  useEffect(
    () => () => {
      if (isOver.current) clearLessonPieceDrafts(guestLessonId(week, place))
    },
    [week, place],
  )
  const finish = () => {
    isOver.current = true
    useLiveStudent.getState().finishStep(week, place)
    window.location.hash = backTo
  }
  return (
    <StepScreen
      pack={pack}
      steps={[steps[place]]}
      firstIndex={place}
      startPosition={0}
      isHomework={false}
      backTo={backTo}
      onFinish={finish}
    />
  )
}
