import '@tuvo/ui/styles.css'
import {
  buildDictationSet,
  encodeShareCode,
  generateDictationNotes,
  questionFromNotes,
  seededRandom,
} from '@tuvo/kiremo'
import { beforeAll, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { putSetting } from '../../../db'
import { initI18n } from '../../../i18n'
import { useEditorStore } from '../../../store/editor'
import DictationPage from './DictationPage'

beforeAll(() => initI18n('tr'))

test.each([
  ['a lesson asks only where the notes begin', true, '%100'],
  ['on its own, the game asks a practised ear for their lengths too', false, '%0'],
])('%s', async (_, embedded, percent) => {
  await putSetting('earLadder', { v: 1, rung: 1, upStreak: 0, downStreak: 0 })
  vi.spyOn(Math, 'random').mockReturnValue(0)
  const screen = await render(<DictationPage embedded={embedded} />)
  await expect.element(page.getByText('Merdiven 1')).toBeInTheDocument()
  await page.getByTestId('dictation-start').click()
  const settings = { level: 'satir', scaleId: 'major', cycleId: 'c16' } as const
  for (const { p, step } of generateDictationNotes(settings, seededRandom(0)))
    useEditorStore.getState().placeNote(p, step)
  await page.getByTestId('dictation-check').click()
  await expect.element(page.getByTestId('dictation-percent')).toHaveTextContent(percent)
  await screen.unmount()
})

test('the locked settings are those of the open question, also where this region lacks them', async () => {
  const questions = [
    { level: 'ravelo', scaleId: 'minor', cycleId: 'c9' },
    { level: 'satir', scaleId: 'major', cycleId: 'c12' },
  ] as const
  const set = buildDictationSet(
    'Set',
    questions.map((like) => questionFromNotes(like, generateDictationNotes(like, seededRandom(0)))),
  )
  const { container, unmount } = await render(<DictationPage />)
  const settings = () => [
    container.querySelector('.dictation-config [aria-pressed="true"]')!.getAttribute('data-testid'),
    ...[...container.querySelectorAll('select')].map(({ value }) => value),
  ]
  await page.getByText('Öğretmenin setini aç').click()
  await page.getByLabelText('Öğretmenin set kodu').fill(encodeShareCode(set))
  await page.getByText('Seti başlat').click()
  await expect.poll(settings).toEqual(['dictation-level-ravelo', 'minor', 'c9'])
  await page.getByTestId('dictation-next').click()
  await expect.poll(settings).toEqual(['dictation-level-satir', 'major', 'c12'])
  await page.getByTestId('dictation-finish').click()
  await expect.poll(settings).toEqual(['dictation-level-satir', 'major', 'c16'])
  await unmount()
})

test('the game leaves the honey button to the way on once its lesson step is done', async () => {
  const screen = await render(<DictationPage embedded />)
  const start = page.getByTestId('dictation-start')
  await expect.element(start).toHaveClass('pri')
  await screen.rerender(<DictationPage embedded isDone />)
  await expect.element(start).not.toHaveClass('pri')
})

test('on an upright screen Zunu stays beside what he says, however short', async () => {
  await page.viewport(768, 1024)
  const { container } = await render(<DictationPage />)
  await page.getByTestId('dictation-start').click()
  await page.getByTestId('dictation-check').click()
  await expect.element(page.getByText('Bir daha dinleyelim.')).toBeVisible()
  const edge = (part: string) => container.querySelector(part)!.getBoundingClientRect()
  const way =
    edge('.dictation-mascot > .g-bubble').left - edge('.dictation-mascot > .g-stand').right
  expect(way).toBeLessThan(40)
})
