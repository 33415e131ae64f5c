import { buildDictationSet, type DictationQuestion, encodeShareCode } from '@tuvo/kiremo'
import type { ActivityDraft, LiveActivity } from '@tuvo/lessons'
import { beforeAll, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../../i18n'
import { type LiveResult, useLiveStudent } from '../../../store/liveStudent'
import DictationPage from '../dictation/DictationPage'
import HomeReturnPage from '../home-return/HomeReturnPage'

const question: DictationQuestion = {
  level: 'satir',
  scaleId: 'major',
  cycleId: 'c8',
  notes: [{ p: 60, step: 0, len: 1 }],
  scoreLength: false,
}
const set = buildDictationSet('Set', [question, { ...question, cycleId: 'c7' }, question])
const dictation: ActivityDraft = { kind: 'dictation_set', payload: { set } }

const live = useLiveStudent.getState
const send = vi.fn(async (_: LiveResult) => {})

/** The student has pressed start on the lesson's screen. */
function sendActivity(draft: ActivityDraft, closed = false) {
  const activity: LiveActivity = { ...draft, id: 'a1', sentAt: 0 }
  send.mockReset()
  useLiveStudent.setState({
    transport: { send },
    studentCode: 's-07',
    inbox: [{ activity, closed, submitted: false, isNew: true }],
    run: null,
  })
  live().requestRun('a1')
}

async function press(...testIds: string[]) {
  for (const testId of testIds) await page.getByTestId(testId).click()
}

beforeAll(() => initI18n('tr'))

test('a set that the teacher sent is opened, and its result goes back once', async () => {
  sendActivity(dictation)
  const screen = await render(<DictationPage />)
  await expect.element(page.getByText('Soru 1 / 2', { exact: true })).toBeVisible()
  await press('dictation-check', 'dictation-next', 'dictation-next')
  await expect.element(page.getByText('Sonucun öğretmene gönderildi.')).toBeVisible()
  const result = { t: 'result', activityId: 'a1', studentCode: 's-07', percents: [0, null] }
  expect(send.mock.calls).toEqual([[result]])
  expect(live()).toMatchObject({ pendingRun: null, inbox: [{ submitted: true }] })
  await screen.unmount()
})

test('another set is not taken for the answer to the teacher', async () => {
  sendActivity(dictation)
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

test('a result that is refused is not sent again, and one that fails is told', async () => {
  sendActivity(dictation, true)
  const screen = await render(<DictationPage />)
  await press('dictation-next', 'dictation-next')
  await expect.element(page.getByText(/^Set bitti/)).toBeVisible()
  useLiveStudent.setState({ inbox: live().inbox.map((entry) => ({ ...entry, closed: false })) })
  await press('dictation-ladder-reset')
  expect(send).not.toHaveBeenCalled()
  expect(live().run).toMatchObject({ sent: 'idle' })
  await screen.unmount()

  sendActivity(dictation)
  send.mockRejectedValue(new Error('offline'))
  await render(<DictationPage />)
  await press('dictation-next', 'dictation-next')
  await expect.element(page.getByRole('alert')).toHaveTextContent('Sonuç gönderilemedi')
})

test('a home game sends its rounds after the last one; one inside a lesson takes no part', async () => {
  sendActivity({ kind: 'home_game', payload: { rounds: 2, level: 'satir', scaleId: 'major' } })
  const embedded = await render(<HomeReturnPage embedded />)
  await press('game-play', 'game-home')
  expect(live()).toMatchObject({ pendingRun: 'a1', run: null })
  await embedded.unmount()

  await render(<HomeReturnPage />)
  await press('game-play', 'game-home', 'game-new', 'game-home', 'game-new', 'game-home')
  await expect.element(page.getByText('Sonucun öğretmene gönderildi.')).toBeVisible()
  expect(send).toHaveBeenCalledOnce()
  expect(send.mock.calls[0][0].percents).toHaveLength(2)
})
