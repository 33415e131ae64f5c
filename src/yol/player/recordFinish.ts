import { homeworkStep, type LessonPack, type RewardResult } from '@tuvo/lessons'
import { whenKept } from '../../drawer'
import { askToKeepStorage } from '../../platform'
import { keepStepsDone } from '../../store/begunLessons'
import { useYolProgress } from '../../store/yolProgress'
import { useYolRewards } from '../../store/yolRewards'
import { clearLessonPieceDrafts, lessonIdFor } from '../compose/drafts'

/** Records what was finished. Answers what it earned, but only when that is stored for good. */
export async function recordFinish(pack: LessonPack, isHomework: boolean): Promise<RewardResult> {
  const { progress, finishHomework, finishWeek } = useYolProgress.getState()
  const { seedFrom, complete } = useYolRewards.getState()
  seedFrom(progress.completed)
  if (isHomework) finishHomework(pack.week)
  else finishWeek(pack.week, homeworkStep(pack) !== undefined)
  const reward = complete(isHomework ? 'homework' : 'lesson', pack.week)
  askToKeepStorage()
  // If the browser is killed now, a finished week must begin at its first step when it is played
  // again.
  keepStepsDone(pack.week, undefined)
  clearLessonPieceDrafts(lessonIdFor(pack.week, isHomework))
  await whenKept()
  return reward
}
