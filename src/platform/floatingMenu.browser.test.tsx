import { expect, test } from 'vitest'
import { userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { floatingMenu } from './floatingMenu'

async function openMenu(position: 'absolute' | 'static') {
  const screen = await render(
    <main>
      <details {...floatingMenu}>
        <summary>Dışa aktar</summary>
        <div style={{ position, top: 80 }}>
          <button type="button">MIDI</button>
        </div>
      </details>
      <button type="button">Çal</button>
    </main>,
  )
  const menu = screen.getByRole('group')
  await screen.getByText('Dışa aktar').click()
  await expect.element(screen.getByText('MIDI')).toBeVisible()
  return { screen, menu }
}

test('a menu that lies over the screen closes by a touch elsewhere, and not by one inside', async () => {
  const { screen, menu } = await openMenu('absolute')
  await screen.getByText('MIDI').click()
  expect(menu).toHaveAttribute('open')
  await screen.getByText('Çal').click()
  await expect.element(menu).not.toHaveAttribute('open')
})

test('a menu that pushes other content aside stays open after a touch elsewhere; Escape closes it', async () => {
  const { screen, menu } = await openMenu('static')
  await screen.getByText('Çal').click()
  expect(menu).toHaveAttribute('open')
  await screen.getByText('MIDI').click()
  await userEvent.keyboard('{Escape}')
  await expect.element(menu).not.toHaveAttribute('open')
  await expect.element(screen.getByText('Dışa aktar')).toHaveFocus()
})
