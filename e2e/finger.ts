import type { Locator } from '@playwright/test'

/** The time between the two taps of a double tap. */
const AGAIN_MS = 150

/**
 * Double-taps a place. `between` runs between the taps, as on a slow tablet that is still busy: the
 * page has to go by when the finger came, not by when it hears of it.
 */
export async function tapTwice(place: Locator, between = async () => {}): Promise<void> {
  const page = place.page()
  await place.scrollIntoViewIfNeeded()
  const { x, y, width, height } = (await place.boundingBox())!
  const touchPoints = [{ x: x + width / 2, y: y + height / 2 }]
  const glass = await page.context().newCDPSession(page)
  const tap = async (ms: number) => {
    const clicked = await page.evaluateHandle(() => ({
      done: new Promise<void>((resolve) => {
        // Answers only after the click has had all its effects.
        const answer = () => setTimeout(resolve)
        window.addEventListener('click', answer, { capture: true, once: true })
      }),
    }))
    const timestamp = ms / 1000
    await glass.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints, timestamp })
    await glass.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [], timestamp })
    await clicked.evaluate(({ done }) => done)
  }
  const now = Date.now()
  await tap(now)
  await between()
  await tap(now + AGAIN_MS)
}

/** Drags a finger down from the upper edge of a place. */
export async function dragDown(place: Locator, way: number): Promise<void> {
  const { x, y, width } = (await place.boundingBox())!
  const glass = await place.page().context().newCDPSession(place.page())
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...at: number[]) => {
    const touchPoints = at.map((below) => ({ x: x + width / 2, y: y + 10 + below }))
    return glass.send('Input.dispatchTouchEvent', { type, touchPoints })
  }
  await touch('touchStart', 0)
  for (let below = 10; below <= way; below += 10) await touch('touchMove', below)
  await touch('touchEnd')
}
