import {
  completeWeekStar,
  joinRewards,
  parseRewards,
  type RewardResult,
  seedLessonStars,
  type YolRewards,
} from '@tuvo/lessons'
import { create } from 'zustand'
import { onStoredElsewhere, readJson, safeStorage, writeJson } from '../platform'
import { keepCopy, readCopy } from './lasting'

const REWARDS_KEY = 'ravelo.yol.rewards.v1'

interface YolRewardsState {
  rewards: YolRewards
  /** Brings back what the last visit earned just before the browser was killed. */
  restore(): Promise<void>
  /** Records a finished lesson or homework, and answers what it earned. */
  complete(kind: 'lesson' | 'homework', week: number, date?: Date): RewardResult
  /** Gives the weeks finished before there were rewards their stars, once. */
  seedFrom(completedWeeks: readonly number[]): void
  /** Gives the rewards to another child, with what it has earned here before. Answers the last one's. */
  handOver(kept: unknown): YolRewards
}

export const useYolRewards = create<YolRewardsState>()((set, get) => {
  const save = (rewards: YolRewards) => {
    writeJson(REWARDS_KEY, rewards)
    set({ rewards })
  }
  return {
    rewards: parseRewards(readJson(REWARDS_KEY)),
    async restore() {
      const copy = await readCopy(REWARDS_KEY)
      if (copy) save(joinRewards(get().rewards, parseRewards(copy)))
    },
    complete(kind, week, date = new Date()) {
      const result = completeWeekStar(get().rewards, kind, week, date)
      save(result.state)
      keepCopy(REWARDS_KEY, result.state)
      return result
    },
    seedFrom(completedWeeks) {
      if (safeStorage.read(REWARDS_KEY) !== null) return
      const { rewards } = get()
      const seeded = seedLessonStars(rewards, completedWeeks)
      if (seeded !== rewards) save(seeded)
    },
    handOver(kept) {
      const { rewards } = get()
      const next = parseRewards(kept)
      // Without a record the weeks that the child has finished elsewhere still get their stars.
      if (kept) save(next)
      else safeStorage.remove(REWARDS_KEY)
      keepCopy(REWARDS_KEY, kept ? next : null)
      set({ rewards: next })
      return rewards
    },
  }
})

onStoredElsewhere(REWARDS_KEY, (stored) =>
  useYolRewards.setState({ rewards: parseRewards(stored) }),
)
