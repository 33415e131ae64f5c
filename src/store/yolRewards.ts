import {
  completeWeekStar,
  parseRewards,
  type RewardResult,
  seedLessonStars,
  type YolRewards,
} from '@tuvo/lessons'
import { create } from 'zustand'
import { onStoredElsewhere, readJson, safeStorage, writeJson } from '../platform'

const REWARDS_KEY = 'ravelo.yol.rewards.v1'

interface YolRewardsState {
  rewards: YolRewards
  /** Records a finished lesson or homework, and answers what it earned. */
  complete(kind: 'lesson' | 'homework', week: number, date?: Date): RewardResult
  /** Gives the weeks finished before there were rewards their stars, once. */
  seedFrom(completedWeeks: readonly number[]): void
}

export const useYolRewards = create<YolRewardsState>()((set, get) => {
  const save = (rewards: YolRewards) => {
    writeJson(REWARDS_KEY, rewards)
    set({ rewards })
  }
  return {
    rewards: parseRewards(readJson(REWARDS_KEY)),
    complete(kind, week, date = new Date()) {
      const result = completeWeekStar(get().rewards, kind, week, date)
      save(result.state)
      return result
    },
    seedFrom(completedWeeks) {
      if (safeStorage.read(REWARDS_KEY) !== null) return
      const { rewards } = get()
      const seeded = seedLessonStars(rewards, completedWeeks)
      if (seeded !== rewards) save(seeded)
    },
  }
})

onStoredElsewhere(REWARDS_KEY, (stored) =>
  useYolRewards.setState({ rewards: parseRewards(stored) }),
)
