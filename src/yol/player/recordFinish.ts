import { homeworkStep, type LessonPack, type RewardResult } from '@tuvo/lessons'
import { askToKeepStorage } from '../../platform'
import { whenCopiesLast } from '../../store/lasting'
import { useYolProgress } from '../../store/yolProgress'
import { useYolRewards } from '../../store/yolRewards'

/** Writes down what was finished; answers what it earned once that outlasts a dying tablet. */
export async function recordFinish(pack: LessonPack, isHomework: boolean): Promise<RewardResult> {
  const { progress, finishHomework, finishWeek } = useYolProgress.getState()
  const { seedFrom, complete } = useYolRewards.getState()
  seedFrom(progress.completed)
  if (isHomework) finishHomework(pack.week)
  else finishWeek(pack.week, homeworkStep(pack) !== undefined)
  const reward = complete(isHomework ? 'homework' : 'lesson', pack.week)
  askToKeepStorage()
  await whenCopiesLast()
  return reward
}
