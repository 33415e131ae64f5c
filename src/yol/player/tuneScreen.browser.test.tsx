import '@tuvo/ui/styles.css'
import type { LessonPack } from '@tuvo/lessons'
import { afterEach, beforeAll, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../i18n'
import { TuneScreen } from './TuneScreen'

const pack = { level: 'ravelo', scaleId: 'major', cycleId: 'c16', tempo: 240 } as LessonPack
const button = (name: string) => page.getByRole('button', { name, exact: true })
const played = () => page.getByTestId('yol-tune-dots').element().getAttribute('aria-label')

async function show(autoAdvance: boolean) {
  const onSave = vi.fn()
  const onDone = vi.fn()
  await render(<TuneScreen {...{ pack, autoAdvance, onSave, onDone }} />)
  return { onSave, onDone }
}

beforeAll(() => initI18n('tr'))
afterEach(() => vi.useRealTimers())

test('keys write a tune of four stones or more, and Zunu plays it once', async () => {
  const { onSave, onDone } = await show(false)
  await userEvent.keyboard('532')
  await button('Bitti').click({ force: true })
  await expect.element(page.getByText('Biraz daha çal! En az 4 nota.')).toBeVisible()
  expect(onSave).not.toHaveBeenCalled()

  await button('Geri al').click()
  await userEvent.keyboard('38')
  await button('Bitti').click()
  await userEvent.keyboard('1')
  expect(played()).toBe('4 / 8')
  await button('Devam').click()
  expect(onSave.mock.calls).toEqual([[[5, 3, 3, 8]]])
  expect(onDone).toHaveBeenCalledOnce()
})

test('the eighth stone finishes the tune, and the screen leaves by itself', async () => {
  const { onSave, onDone } = await show(true)
  await userEvent.keyboard('12345678')
  expect(onSave.mock.calls).toEqual([[[1, 2, 3, 4, 5, 6, 7, 8]]])
  await expect.poll(() => onDone.mock.calls.length).toBe(1)
})

test.each([
  ['a tune that has hardly begun is let go', '1', []],
  ['a tune left lying is finished', '1231', [[[1, 2, 3, 1]]]],
])('after a minute %s', async (_, keys, saved) => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const { onSave, onDone } = await show(true)
  await userEvent.keyboard(keys)
  await vi.advanceTimersByTimeAsync(60_000)
  expect(onSave.mock.calls).toEqual(saved)
  expect(onDone).toHaveBeenCalledTimes(saved.length > 0 ? 0 : 1)
})
