import { useState } from 'react'
import { guestReturnFromHash, isHomeworkHash, stepFromHash, weekFromHash } from '../address'
import { TeacherLessonControl } from './homework/TeacherLessonControl'
import { WeekPlayer } from './player/WeekPlayer'

export { takePack } from './player/useWeekPack'

/** The week of the learning path that the address names. */
export default function YolPage({ hash }: { hash: string }) {
  const [restarts, setRestarts] = useState(0)
  const week = weekFromHash(hash)
  const homework = isHomeworkHash(hash)
  const backTo = guestReturnFromHash(hash)
  if (week === undefined) return null
  return (
    <>
      <WeekPlayer
        key={backTo ? hash : `${week}-${homework}-${restarts}`}
        week={week}
        startStep={stepFromHash(hash)}
        homework={homework}
        backTo={backTo}
        onRestart={() => setRestarts(restarts + 1)}
      />
      {!backTo && <TeacherLessonControl week={week} />}
    </>
  )
}
