import { beforeEach, expect, it } from 'vitest'

const KEY = 'ravelo.yol.rewards.v1'

let restarts = 0

/** The rewards as after a restart. */
async function restart() {
  restarts += 1
  const module: typeof import('./yolRewards') = await import(
    /* @vite-ignore */ `./yolRewards.ts?restart=${restarts}`
  )
  return module.useYolRewards
}

beforeEach(() => localStorage.clear())

it('gives weeks finished earlier their stars once, before the first record', async () => {
  const store = await restart()
  store.getState().seedFrom([1, 2, 3, 4])
  const result = store.getState().complete('lesson', 5, new Date(2026, 2, 5))
  expect(result).toMatchObject({
    starsEarned: 1,
    newBadges: ['first_lesson', 'weeks_5'],
    streak: { days: 1 },
  })

  const later = await restart()
  later.getState().seedFrom([1, 2, 3, 4, 5, 6])
  expect(later.getState().rewards).toEqual(result.state)
})

it('counts a broken record as none, and does not fill it with earlier weeks', async () => {
  localStorage.setItem(KEY, '{"v":7}')
  const store = await restart()
  store.getState().seedFrom([1])
  expect(store.getState().rewards.lessonStars).toEqual([])
  expect(localStorage.getItem(KEY)).toBe('{"v":7}')
})
