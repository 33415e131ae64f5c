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
