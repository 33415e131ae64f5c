import { type ReactNode, useState } from 'react'
import { beforeAll, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { cdp, type Locator, page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { actOnceOnDoubleTaps, DOUBLE_TAP_MS, KNOWS_DOUBLE_TAPS, QUICKLY_REPEATED } from './actOnce'
import { usePress } from './press'
import { installTapClickFix } from './taps'

const SOON_MS = 150
const LATER_MS = DOUBLE_TAP_MS + 100

/** The time by which fingers move. It doesn't depend on how busy the machine is. */
let fingerMs = 0

/** A spot near the top left corner of something, or `down` pixels below that. */
function spotOn(place: Locator, down = 0) {
  const frame = window.frameElement!.getBoundingClientRect()
  const { left, top } = place.element().getBoundingClientRect()
  return { x: frame.left + left + 5, y: frame.top + top + 5 + down }
}

/** Moves a real finger to a spot, or away. */
const moveFinger = (
  type: 'touchStart' | 'touchMove' | 'touchEnd',
  spot?: { x: number; y: number },
) =>
  cdp().send('Input.dispatchTouchEvent', {
    type,
    touchPoints: spot ? [spot] : [],
    timestamp: fingerMs / 1000,
  })

/** Taps several times in a row, `pauseMs` after the last touch. */
async function tap(place: Locator, times = 1, pauseMs = LATER_MS): Promise<void> {
  const spot = spotOn(place)
  for (let count = 0; count < times; count += 1) {
    fingerMs += count === 0 ? pauseMs : SOON_MS
    const clicked = new Promise((resolve) => {
      const answer = () => setTimeout(resolve)
      window.addEventListener('click', answer, { capture: true, once: true })
    })
    await moveFinger('touchStart', spot)
    await moveFinger('touchEnd')
    await clicked
  }
}

/** Sends an event that carries the fingers' time. */
function send(target: Element, type: string, init: PointerEventInit): void {
  const { left, top } = target.getBoundingClientRect()
  const at = { bubbles: true, cancelable: true, clientX: left + 5, clientY: top + 5 }
  const event = new PointerEvent(type, { ...at, ...init })
  Object.defineProperty(event, 'timeStamp', { value: fingerMs - performance.timeOrigin })
  target.dispatchEvent(event)
}

const button = (name: string) => page.getByRole('button', { name, exact: true })
const act = vi.fn()
const acts = () => act.mock.calls.splice(0).length

function Act({ children, ...mark }: { children: string }) {
  return (
    <button type="button" {...mark} onClick={act}>
      {children}
    </button>
  )
}

/** Acts as it is pressed down, like what children play on. */
function Pad() {
  return (
    <button type="button" {...usePress(act)}>
      Do
    </button>
  )
}

/** What it shows comes in the place of its button. */
function Opener({ children }: { children: ReactNode }) {
  const [isOpen, setIsOpen] = useState(false)
  if (isOpen) return children
  return (
    <button type="button" onClick={() => setIsOpen(true)}>
      Aç
    </button>
  )
}

beforeAll(() => void actOnceOnDoubleTaps())
beforeEach(() => {
  act.mockClear()
  fingerMs = Math.max(fingerMs, Date.now())
})

test('a button acts once however often it is tapped in one go, and again a moment later', async () => {
  await render(<Act>Çoğalt</Act>)
  await tap(button('Çoğalt'), 3)
  expect(acts()).toBe(1)
  await tap(button('Çoğalt'))
  expect(acts()).toBe(1)
})

test('a mouse tells by itself which of its clicks are double, and each press of a key counts', async () => {
  await render(<Act>Çoğalt</Act>)
  await userEvent.dblClick(button('Çoğalt'))
  expect(acts()).toBe(1)
  await button('Çoğalt').click()
  await button('Çoğalt').click()
  expect(acts()).toBe(2)
  await userEvent.keyboard('{Enter}{Enter}')
  expect(acts()).toBe(2)
})

test('undo takes back one step on a double tap, and more where it is tapped on', async () => {
  await render(<Act {...QUICKLY_REPEATED}>Geri al</Act>)
  await tap(button('Geri al'), 2)
  expect(acts()).toBe(1)
  await tap(button('Geri al'), 4)
  expect(acts()).toBe(3)
})

test('a game learns of every tap', async () => {
  await render(
    <div {...KNOWS_DOUBLE_TAPS}>
      <Act>Zar at</Act>
    </div>,
  )
  await tap(button('Zar at'), 2)
  await userEvent.dblClick(button('Zar at'))
  expect(acts()).toBe(4)
})

test.each(['finger', 'mouse'])('a switch stays on, and a menu open, by a %s', async (by) => {
  const twice = (place: Locator) => (by === 'mouse' ? userEvent.dblClick(place) : tap(place, 2))
  await render(
    <>
      <label>
        <span>Nota</span> <input type="checkbox" />
      </label>
      <details>
        <summary>Dışa aktar</summary>
      </details>
    </>,
  )
  await twice(page.getByText('Nota'))
  await expect.element(page.getByRole('checkbox')).toBeChecked()
  await twice(page.getByRole('checkbox'))
  await expect.element(page.getByRole('checkbox')).not.toBeChecked()
  await twice(page.getByText('Dışa aktar'))
  await expect.element(page.getByRole('group')).toHaveAttribute('open')
})

test.each([
  ['button', <Act key="">Sil</Act>],
  ['pad', <Pad key="" />],
  [
    'game',
    <div key="" {...KNOWS_DOUBLE_TAPS}>
      <Pad />
    </div>,
  ],
])('a double tap opens a %s and does not touch it', async (_, opened) => {
  await render(<Opener>{opened}</Opener>)
  await tap(button('Aç'), 2)
  expect(acts()).toBe(0)
  await tap(page.getByRole('button'))
  expect(acts()).toBe(1)
})

/** Shows a button that gives way to another one, "Sil". */
async function renderOpener(): Promise<Element> {
  await render(
    <Opener>
      <Act>Sil</Act>
    </Opener>,
  )
  fingerMs += LATER_MS
  return button('Aç').element()
}

test('a double tap touches nothing that it has opened where a slow tablet answers both at once', async () => {
  const opener = await renderOpener()
  const touch = { detail: 1, pointerType: 'touch' }
  for (const type of ['pointerdown', 'pointerdown', 'click']) send(opener, type, touch)
  await expect.element(button('Sil')).toBeVisible()
  send(button('Sil').element(), 'click', touch)
  expect(acts()).toBe(0)
})

test('a field that a double tap has opened can be written in', async () => {
  const write = () => page.getByRole('textbox').element().focus()
  await render(
    <>
      <button type="button" onClick={write}>
        Adını değiştir
      </button>
      <input />
    </>,
  )
  await tap(button('Adını değiştir'), 2)
  await expect.element(page.getByRole('textbox')).toHaveFocus()
})

test('whoever comes back after a tap elsewhere means it', async () => {
  await render(
    <>
      <Act>Kaydet</Act>
      <button type="button" style={{ marginTop: 100 }}>
        Çıkış yap
      </button>
    </>,
  )
  for (const name of ['Kaydet', 'Çıkış yap', 'Kaydet']) await tap(button(name), 1, SOON_MS)
  expect(acts()).toBe(2)
})

test('whoever has missed a button, or hit its neighbour, may try again at once', async () => {
  await render(
    <div style={{ display: 'grid', gridAutoRows: 18, justifyItems: 'start', lineHeight: '18px' }}>
      <span>Ad</span>
      <Act>Kaydet</Act>
      <button type="button">Sil</button>
    </div>,
  )
  await tap(page.getByText('Ad'))
  await tap(button('Kaydet'), 1, SOON_MS)
  expect(acts()).toBe(1)
  await tap(button('Sil'))
  await tap(button('Kaydet'), 1, SOON_MS)
  expect(acts()).toBe(1)
})

test('what has appeared under a finger that drums on answers half a second later', async () => {
  await render(
    <Opener>
      <Pad />
    </Opener>,
  )
  await tap(button('Aç'), 2)
  expect(acts()).toBe(0)
  await tap(button('Do'), 3, 400)
  expect(acts()).toBeGreaterThan(0)
})

test('what has appeared under a mouse that clicks on answers half a second later', async () => {
  const opener = await renderOpener()
  for (const detail of [1, 2, 3, 4]) {
    const target = detail === 1 ? opener : button('Sil').element()
    for (const type of ['pointerdown', 'mousedown', 'click'])
      send(target, type, { detail, pointerType: 'mouse' })
    await expect.element(button('Sil')).toBeVisible()
    fingerMs += 300
  }
  expect(acts()).toBe(1)
})

test('whoever scrolls and then taps a label at once turns its switch on', async () => {
  await render(
    <label>
      <span>Nota</span> <input type="checkbox" />
    </label>,
  )
  fingerMs += LATER_MS
  // A finger that scrolls never clicks.
  for (const type of ['pointerdown', 'pointercancel', 'pointerdown', 'click'])
    send(page.getByText('Nota').element(), type, { detail: 1, pointerType: 'touch' })
  await expect.element(page.getByRole('checkbox')).toBeChecked()
})

test('a finger that slips on the glass acts once on a double tap, too', async () => {
  onTestFinished(installTapClickFix())
  await render(
    <div className="rv-yol-lesson">
      <Act>Çoğalt</Act>
    </div>,
  )
  fingerMs += LATER_MS
  for (let count = 0; count < 2; count += 1) {
    fingerMs += SOON_MS
    await moveFinger('touchStart', spotOn(button('Çoğalt')))
    await moveFinger('touchMove', spotOn(button('Çoğalt'), 25))
    await moveFinger('touchEnd')
    await new Promise((resolve) => setTimeout(resolve, SOON_MS))
  }
  expect(acts()).toBe(1)
})

test('whoever lets the system wait long for a second click acts once on a double click, too', async () => {
  await render(<Act>Çoğalt</Act>)
  const target = button('Çoğalt').element()
  for (const detail of [1, 2]) {
    fingerMs += LATER_MS
    for (const type of ['pointerdown', 'mousedown', 'click'])
      send(target, type, { detail, pointerType: 'mouse' })
  }
  expect(acts()).toBe(1)
})

test('keys and screen readers act each time, also where a browser counts their clicks', async () => {
  await render(<Act>Kaydet</Act>)
  await tap(button('Kaydet'))
  const click = { bubbles: true, cancelable: true, detail: 1 }
  for (let count = 0; count < 2; count += 1)
    button('Kaydet').element().dispatchEvent(new MouseEvent('click', click))
  expect(acts()).toBe(3)
})

test('a screen reader acts each time, also where it presses the mouse', async () => {
  await render(<Act>Kaydet</Act>)
  const mouse = { pointerType: 'mouse' }
  for (let count = 0; count < 2; count += 1) {
    send(button('Kaydet').element(), 'pointerdown', mouse)
    send(button('Kaydet').element(), 'mousedown', mouse)
    send(button('Kaydet').element(), 'click', { ...mouse, detail: 1 })
  }
  expect(acts()).toBe(2)
})
