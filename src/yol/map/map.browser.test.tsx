/*
 * Runs the real map in a browser with Turkish texts and finds things by role and label, as a child
 * or a screen reader would. Each test fills the stores before it renders, since the map takes its
 * state from them.
 */
import '@tuvo/ui/styles.css'
import { EMPTY_PROGRESS, EMPTY_REWARDS, localDateKey } from '@tuvo/lessons'
import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../i18n'
import { useYolProgress } from '../../store/yolProgress'
import { useYolRewards } from '../../store/yolRewards'
import YolMap from './YolMap'

const link = (name: RegExp) => page.getByRole('link', { name })

/**
 * Starts from empty progress each time, so a test names only what differs and nothing is left over
 * from the test before.
 */
function showMap(progress: Partial<typeof EMPTY_PROGRESS>) {
  useYolProgress.setState({ progress: { ...EMPTY_PROGRESS, ...progress } })
  return render(<YolMap />)
}

beforeAll(() => initI18n('tr'))
beforeEach(() => {
  localStorage.clear()
  // Every request gets a 404, so no test depends on a server.
  vi.stubGlobal('fetch', async () => new Response('', { status: 404 }))
  // The store outlives a single test, so rewards would otherwise carry over.
  useYolRewards.setState({ rewards: EMPTY_REWARDS })
})

test('a fresh map opens the first week, and a locked one says what comes before', async () => {
  await showMap({})
  await expect.element(link(/Devam et: 1\. hafta/)).toHaveAttribute('href', '#yol/hafta-01')
  await expect.element(page.getByLabelText('Yıldızların ve serin')).not.toBeInTheDocument()

  // The anchor keeps week 14 from matching. The role matters too: a locked week is a button, an
  // open one a link.
  const locked = page.getByRole('button', { name: /^4\. hafta/ })
  const reason = page.getByText('Önce 3. haftayı bitir.')
  await expect.element(locked).toHaveAccessibleDescription('Önce 3. haftayı bitir.')
  await expect.element(reason).toHaveClass('sr-only')
  // Without force the click would wait for the button to become enabled, which aria-disabled
  // prevents.
  await locked.click({ force: true })
  await expect.element(reason).not.toHaveClass('sr-only')

  await page.getByText('Öğretmen / veli').click()
  await page.getByLabelText(/Tüm haftaları aç/).click()
  await expect.element(link(/^4\. hafta/)).toHaveAttribute('href', '#yol/hafta-04')
})

test('waiting homework comes first, also when every week is open', async () => {
  // Weeks 1 and 2 are open and unfinished, yet the homework of week 3 must win.
  await showMap({ completed: [3], homeworkPending: [3], unlockAll: true })
  const homework = '#yol/hafta-03?odev=1'
  await expect.element(link(/Devam et: 3\. hafta/)).toHaveAttribute('href', homework)
  await expect.element(link(/^3\. hafta.*Ödev bekliyor/)).toHaveAttribute('href', homework)
})

test('stars come with the weeks, and a streak asks to be kept', async () => {
  // A last day of yesterday keeps the streak at 1 but not active today, which brings the reminder.
  const yesterday = localDateKey(new Date(Date.now() - 86_400_000))
  const lessonStars = Array.from({ length: 16 }, (_, index) => index + 1)
  // Sixteen lesson stars and one for homework make the 17 expected below.
  useYolRewards.setState({
    rewards: { ...EMPTY_REWARDS, lessonStars, homeworkStars: [1], days: [yesterday] },
  })
  await showMap({ completed: lessonStars })
  const rewards = page.getByLabelText('Yıldızların ve serin')
  await expect.element(rewards).toHaveTextContent('17 yıldız1 günlük seri · Bugün de bir ders')
  // With all weeks completed the link falls back to the last one.
  await expect.element(link(/Yolun tamamı bitti!/)).toHaveAttribute('href', '#yol/hafta-16')
})
