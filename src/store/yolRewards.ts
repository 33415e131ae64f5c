import {
  completeWeekStar,
  parseRewards,
  type RewardResult,
  seedLessonStars,
  type YolRewards,
} from '@tuvo/lessons'
import { create } from 'zustand'
import { KEPT, keep, onKept, readKept, readKeptText } from '../drawer'

interface YolRewardsState {
  rewards: YolRewards
  /** Records a finished lesson or homework, and answers what it earned. */
  complete(kind: 'lesson' | 'homework', week: number, date?: Date): RewardResult
  /** Gives a star to each week that was finished before the app had rewards. */
  seedFrom(completedWeeks: readonly number[]): void
}

const stored = () => parseRewards(readKept(KEPT.rewards))

export const useYolRewards = create<YolRewardsState>()((set, get) => {
  const save = (rewards: YolRewards) => {
    keep(KEPT.rewards, rewards)
    set({ rewards })
  }
  return {
    rewards: stored(),
    complete(kind, week, date = new Date()) {
      const result = completeWeekStar(get().rewards, kind, week, date)
      save(result.state)
      return result
    },
    seedFrom(completedWeeks) {
      if (readKeptText(KEPT.rewards) !== null) return
      const { rewards } = get()
      const seeded = seedLessonStars(rewards, completedWeeks)
      if (seeded !== rewards) save(seeded)
    },
  }
})

onKept(KEPT.rewards, () => useYolRewards.setState({ rewards: stored() }))
