import { page } from 'vitest/browser'
import { pass } from './testTime'

type Place = [x: number, y: number]

/**
 * A finger on a game's area. Places go from 0 to 1, from the left and from the top. `field` selects
 * the element in the area that the game measures by, if it isn't the area itself.
 */
export function fingerOn(testId: string, field?: string) {
  const send = async (type: string, [x, y]: Place) => {
    const area = page.getByTestId(testId).element()
    const measured = (field && area.querySelector(field)) || area
    const { left, top, width, height } = measured.getBoundingClientRect()
    const event = new PointerEvent(type, {
      bubbles: true,
      isPrimary: true,
      pointerId: 1,
      clientX: left + x * width,
      clientY: top + y * height,
    })
    // The tests' clock begins at 0, which browsers treat as no time stamp: so one more.
    Object.defineProperty(event, 'timeStamp', { value: performance.now() + 1 })
    area.dispatchEvent(event)
    await pass(1)
  }
  return {
    down: (place: Place) => send('pointerdown', place),
    move: (place: Place) => send('pointermove', place),
    up: (place: Place) => send('pointerup', place),
    cancel: (place: Place) => send('pointercancel', place),
    /** Draws along these places. */
    async draw(...places: Place[]) {
      await send('pointerdown', places[0])
      for (const place of places.slice(1)) await send('pointermove', place)
      await send('pointerup', places[places.length - 1])
    },
  }
}
