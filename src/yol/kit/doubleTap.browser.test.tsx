import { levelRows } from '@tuvo/theory'
import { expect, onTestFinished, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../i18n'
import { actOnceOnDoubleTaps } from '../../platform'
import { MiniPad } from './MiniPad'

test('whoever has touched the way here once may begin with a note that repeats', async () => {
  initI18n('tr')
  onTestFinished(actOnceOnDoubleTaps())
  const write = vi.fn()
  await render(
    <>
      <button type="button">Başla</button>
      <MiniPad rows={levelRows('kutu', 'major')} onTap={write} />
    </>,
  )
  await page.getByRole('button', { name: 'Başla' }).click()
  for (const pad of [1, 5]) await userEvent.dblClick(page.getByTestId(`yol-pad-${pad}`))
  expect(write.mock.calls.flat()).toEqual([1, 1, 5, 5])
})
