import { page } from 'vitest/browser'
import { pass } from './testTime'

type Place = [x: number, y: number]

/**
 * A finger on a game's area: places are 0 to 1 across it, from the left and from the top. A field
 * within the area, where there is one, is what the game measures by.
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
    // On the tests' own clock, which begins at 0: that would be no time at all.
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
