import '@tuvo/ui/styles.css'
import type { LiveActivity } from '@tuvo/lessons'
import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { useLiveStudent } from '../../../classroom/liveStudent'
import type { LiveTransport } from '../../../cloud/live/transport'
import { initI18n } from '../../../i18n'
import HomeReturnPage from './HomeReturnPage'

const activity: LiveActivity = {
  id: 'a1',
  sentAt: 0,
  kind: 'home_game',
  payload: { rounds: 2, level: 'satir', scaleId: 'minor' },
}
const send = vi.fn(async () => {})

beforeAll(() => initI18n('tr'))
beforeEach(() => {
  send.mockClear()
  useLiveStudent.setState({
    transport: { send } as unknown as LiveTransport,
    studentCode: 'OGR-07',
    inbox: [{ activity, closed: false, submitted: false, isNew: true }],
    pendingRun: activity.id,
    run: null,
  })
})

async function answerRound(button: string, answer: string) {
  await page.getByTestId(button).click()
  await page.getByTestId(answer).click()
}

test("a teacher's rounds are played at their level, and the result goes back once", async () => {
  await render(<HomeReturnPage seed={3} />)
  await expect.element(page.getByText('Satır · 1 · 2 · 3 · 4 · 5')).toBeInTheDocument()
  await answerRound('game-play', 'game-home')
  await expect.element(page.getByTestId('game-progress')).toHaveTextContent('Tur: 1 / 2')
  await answerRound('game-new', 'game-home')
  await answerRound('game-new', 'game-home')
  await expect.element(page.getByText('Sonucun öğretmene gönderildi.')).toBeVisible()
  const percents = useLiveStudent.getState().run?.answers
  expect(percents).toHaveLength(2)
  expect(send.mock.calls).toEqual([[expect.objectContaining({ activityId: 'a1', percents })]])
})

test('whoever still plays is called back to a lesson that has moved on', async () => {
  const { inbox } = useLiveStudent.getState()
  const receive = (change: object, ...newer: LiveActivity[]) =>
    useLiveStudent.setState({
      inbox: [
        ...newer.map((sent) => ({ activity: sent, closed: false, submitted: false, isNew: true })),
        { ...inbox[0]!, ...change },
      ],
    })
  await render(<HomeReturnPage />)
  const back = page.getByRole('link', { name: 'Derse dön' })
  const bubble = page.getByText('Öğretmeninden yeni etkinlik')
  await expect.element(back).not.toHaveClass('pri')
  receive({}, { ...activity, id: 'a2', sentAt: 1 })
  await expect.element(back).toHaveClass('pri')
  await expect.element(bubble).toBeVisible()
  receive({ closed: true })
  await expect.element(page.getByText('Öğretmenin bu etkinliği kapattı.')).toBeVisible()
  await expect.element(back).toHaveClass('pri')
})

test("a game inside a lesson step leaves the teacher's rounds alone", async () => {
  useLiveStudent.setState({ run: { id: 'a1', sent: 'idle', rounds: 2, answers: [] } })
  await render(<HomeReturnPage embedded />)
  await answerRound('game-play', 'game-away')
  await expect.element(page.getByTestId('game-score')).toHaveAttribute('data-total', '1')
  expect(useLiveStudent.getState()).toMatchObject({ pendingRun: 'a1', run: { answers: [] } })
})
