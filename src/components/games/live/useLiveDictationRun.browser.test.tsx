import { buildDictationSet, type DictationQuestion, encodeShareCode } from '@tuvo/kiremo'
import type { LiveActivity, LiveMessage } from '@tuvo/lessons'
import { beforeAll, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { sentGameHash } from '../../../address'
import { useLiveStudent } from '../../../classroom/liveStudent'
import type { LiveTransport } from '../../../cloud/live/transport'
import { initI18n } from '../../../i18n'
import DictationPage from '../dictation/DictationPage'

const question: DictationQuestion = {
  level: 'satir',
  scaleId: 'major',
  cycleId: 'c8',
  notes: [{ p: 60, step: 0, len: 1 }],
  scoreLength: false,
}
const set = buildDictationSet('Set', [question, { ...question, cycleId: 'c7' }, question])
const activity: LiveActivity = { id: 'a1', sentAt: 0, kind: 'dictation_set', payload: { set } }

const live = useLiveStudent.getState
const send = vi.fn(async (_: LiveMessage) => {})

/** The student has pressed start on the lesson's screen. */
function receiveActivity(closed = false) {
  send.mockReset()
  useLiveStudent.setState({
    transport: { send } as unknown as LiveTransport,
    studentCode: 's-07',
    inbox: [{ activity, closed, submitted: false, isNew: true }],
    run: null,
  })
  live().requestRun('a1')
}

/** By keyboard: a finger that is as quick as a test taps twice. */
async function press(...testIds: string[]) {
  for (const testId of testIds) {
    const button = page.getByTestId(testId)
    await expect.element(button).toBeEnabled()
    button.element().focus()
    await userEvent.keyboard('{Enter}')
  }
}

beforeAll(() => initI18n('tr'))

test('a set that the teacher sent is opened, and its result goes back once', async () => {
  receiveActivity()
  const screen = await render(<DictationPage />)
  await expect.element(page.getByText('Soru 1 / 2', { exact: true })).toBeVisible()
  await press('dictation-check', 'dictation-next', 'dictation-next')
  await expect.element(page.getByText('Sonucun öğretmene gönderildi.')).toBeVisible()
  const result = { t: 'result', activityId: 'a1', studentCode: 's-07', percents: [0, null] }
  expect(send.mock.calls).toEqual([[result]])
  expect(live()).toMatchObject({ pendingRun: null, inbox: [{ submitted: true }] })
  await screen.unmount()
})

test('whoever has answered everything may go back without looking at the results', async () => {
  receiveActivity()
  const screen = await render(<DictationPage />)
  await press('dictation-check', 'dictation-next', 'dictation-check')
  await expect.element(page.getByText('Sonucun öğretmene gönderildi.')).toBeVisible()
  await press('dictation-next')
  expect(send.mock.calls).toMatchObject([[{ percents: [0, 0] }]])
  await screen.unmount()
})

test('whoever leaves the set for other questions is led back to the lesson', async () => {
  receiveActivity()
  const screen = await render(<DictationPage />)
  const back = page.getByTestId('live-back')
  await expect.element(page.getByText('Soru 1 / 2', { exact: true })).toBeVisible()
  await expect.element(back).not.toHaveClass('pri')
  for (const wayOut of ['dictation-finish', 'dictation-start']) {
    await press(wayOut)
    await expect.element(back).toHaveClass('pri')
  }
  await screen.unmount()
})

test('after a reload the game that a teacher sent leads back to the lesson', async () => {
  useLiveStudent.setState({ run: null, pendingRun: null })
  window.location.hash = sentGameHash('dikte')
  const screen = await render(<DictationPage />)
  await expect.poll(() => window.location.hash).toBe('#ders')
  await screen.unmount()
})

test('another set is not taken for the answer to the teacher', async () => {
  receiveActivity()
  const screen = await render(<DictationPage />)
  await expect.element(page.getByText('Soru 1 / 2', { exact: true })).toBeVisible()
  await page.getByText('Öğretmenin setini aç').click()
  await page
    .getByLabelText('Öğretmenin set kodu')
    .fill(encodeShareCode(buildDictationSet('Başka', [question])))
  await page.getByRole('button', { name: 'Seti başlat' }).click()
  await press('dictation-next')
  await expect.element(page.getByText(/^Set bitti/)).toBeVisible()
  expect(send).not.toHaveBeenCalled()
  await screen.unmount()
})

test('a result that comes too late is not sent again, and one that fails is told', async () => {
  receiveActivity(true)
  const screen = await render(<DictationPage />)
  await press('dictation-next', 'dictation-next')
  await expect.element(page.getByRole('alert')).toHaveTextContent('etkinlik kapanmış olabilir')
  useLiveStudent.setState({ inbox: live().inbox.map((entry) => ({ ...entry, closed: false })) })
  await press('dictation-ladder-reset')
  expect(send).not.toHaveBeenCalled()
  await screen.unmount()

  receiveActivity()
  send.mockRejectedValue(new Error('offline'))
  await render(<DictationPage />)
  await press('dictation-next', 'dictation-next')
  await expect.element(page.getByRole('alert')).toHaveTextContent('Sonuç gönderilemedi')
})
