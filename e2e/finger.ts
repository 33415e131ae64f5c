import type { Locator } from '@playwright/test'

/** The second tap of a double tap comes so soon. */
const AGAIN_MS = 150

/**
 * A finger taps a place twice in one go. Between the taps the page may take its time, as on a slow
 * tablet: what counts is when the finger came.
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
        // Once the click has done all that it does.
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
