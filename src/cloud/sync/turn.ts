/** Changes whenever the tablet changes hands. */
export const TURN_KEY = 'ravelo.drawer.turn'

/** Windows in which the last one's things are still open begin anew. */
export function followOtherWindows(): void {
  window.addEventListener('storage', ({ key }) => {
    if (key === TURN_KEY) window.location.reload()
  })
}
