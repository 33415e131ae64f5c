import { useState } from 'react'
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { actOnceOnDoubleTaps, QUICKLY_REPEATED } from './actOnce'

const act = vi.fn()

function Screen({ name }: { name: string }) {
  return (
    <main key={name}>
      <button type="button" onPointerDown={() => act(`down ${name}`)} onClick={() => act(name)}>
        {name}
      </button>
    </main>
  )
}

function Pages() {
  const [name, setName] = useState('Menü')
  return (
    // biome-ignore lint/a11y: only the test's own switch
    <div onClick={() => setName('Beste')}>
      <Screen name={name} />
    </div>
  )
}

function Tools() {
  const [isOpen, setIsOpen] = useState(true)
  return (
    <main>
      {!isOpen && (
        <button type="button" onPointerDown={act}>
          Do
        </button>
      )}
      <button type="button" onClick={() => setIsOpen(false)}>
        Araçlar
      </button>
    </main>
  )
}

beforeAll(() => void actOnceOnDoubleTaps())
beforeEach(() => act.mockClear())
// The next test touches the same place.
afterEach(() => new Promise((resolve) => setTimeout(resolve, 600)))

test('a button acts once however often it is tapped in one go, and again a moment later', async () => {
  const button = (await render(<Screen name="Çoğalt" />)).getByRole('button')
  await userEvent.tripleClick(button)
  expect(act.mock.calls.flat().filter((what) => what === 'Çoğalt')).toHaveLength(1)
  await new Promise((resolve) => setTimeout(resolve, 600))
  await button.click()
  expect(act.mock.lastCall).toEqual(['Çoğalt'])
  button.element().dispatchEvent(new MouseEvent('click', { bubbles: true, detail: 0 }))
  expect(act.mock.calls.flat().filter((what) => what === 'Çoğalt')).toHaveLength(3)
})

test('undo takes back one step on a double tap, and more where it is tapped on', async () => {
  const screen = await render(
    <main>
      <button type="button" {...QUICKLY_REPEATED} onClick={act}>
        Geri al
      </button>
    </main>,
  )
  await userEvent.dblClick(screen.getByRole('button'))
  expect(act).toHaveBeenCalledTimes(1)
  await screen.getByRole('button').click()
  await screen.getByRole('button').click()
  expect(act).toHaveBeenCalledTimes(3)
})

test('a switch stays on, and a menu open', async () => {
  const screen = await render(
    <main>
      <label>
        <input type="checkbox" /> Nota
      </label>
      <details>
        <summary>Dışa aktar</summary>
      </details>
    </main>,
  )
  await userEvent.dblClick(screen.getByText('Nota'))
  await expect.element(screen.getByRole('checkbox')).toBeChecked()
  await userEvent.dblClick(screen.getByText('Dışa aktar'))
  await expect.element(screen.getByRole('group')).toHaveAttribute('open')
})

test('the second tap does not reach the screen that the first has opened', async () => {
  const screen = await render(<Pages />)
  await userEvent.dblClick(screen.getByRole('button'))
  await expect.element(screen.getByText('Beste')).toBeVisible()
  expect(act.mock.calls.flat()).toEqual(['down Menü', 'Menü'])
})

test('the second tap does not play what the first has moved under the finger', async () => {
  const screen = await render(<Tools />)
  await userEvent.dblClick(screen.getByText('Araçlar'), { position: { x: 5, y: 5 } })
  await expect.element(screen.getByText('Do')).toBeVisible()
  expect(act).not.toHaveBeenCalled()
})

test('whoever comes back after a tap elsewhere means it', async () => {
  const screen = await render(
    <>
      <Screen name="Kaydet" />
      <button type="button" style={{ marginTop: 100 }}>
        Çıkış yap
      </button>
    </>,
  )
  await screen.getByText('Kaydet').click()
  await screen.getByText('Çıkış yap').click()
  await screen.getByText('Kaydet').click()
  expect(act.mock.calls.flat().filter((what) => what === 'Kaydet')).toHaveLength(2)
})
