import '@tuvo/ui/styles.css'
import { EMPTY_REWARDS, type RewardResult } from '@tuvo/lessons'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../i18n'
import { RewardPanel } from './RewardPanel'
import './week.css'

test('all that can be earned at once has room on a phone', async () => {
  await initI18n('tr')
  await page.viewport(360, 640)
  const reward: RewardResult = {
    state: EMPTY_REWARDS,
    starsEarned: 1,
    newBadges: ['first_lesson', 'streak_3', 'weeks_5', 'weeks_10', 'all_path'],
    streak: { days: 3, activeToday: true },
  }
  await render(<RewardPanel reward={reward} homework={false} />)
  const prizes = page.getByRole('listitem').elements()
  expect(prizes).toHaveLength(7)
  for (const prize of prizes) {
    const { left, right } = prize.getBoundingClientRect()
    expect([left >= 0, right <= 360]).toEqual([true, true])
  }
})
