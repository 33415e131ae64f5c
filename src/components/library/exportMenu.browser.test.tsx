import { expect, test } from 'vitest'
import { userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { initI18n } from '../../i18n'
import { ExportMenu } from './ExportMenu'

test('whoever exports with the keyboard goes on at the menu', async () => {
  await initI18n('tr')
  const getPiece = () => new Promise<null>((resolve) => setTimeout(() => resolve(null), 100))
  const screen = await render(<ExportMenu getPiece={getPiece} idPrefix="test" />)
  const word = screen.container.querySelector('summary')!
  word.focus()
  await userEvent.keyboard('{Enter}')
  await expect.poll(() => screen.container.querySelectorAll('button').length).toBeGreaterThan(0)
  await userEvent.keyboard('{Tab}{Enter}')
  await expect.poll(() => screen.container.querySelector('details')!.open).toBe(false)
  expect(document.activeElement).toBe(word)
})
