/** Changes whenever the tablet changes hands. */
export const TURN_KEY = 'ravelo.drawer.turn'

/**
 * Reloads this window when the tablet changes hands in another one: it still shows the last child's
 * things.
 */
export function followOtherWindows(): void {
  window.addEventListener('storage', ({ key }) => {
    if (key === TURN_KEY) window.location.reload()
  })
}
