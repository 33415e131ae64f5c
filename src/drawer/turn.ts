import { reloadIfServed, useInstallStore } from '../offline'
import { safeStorage } from '../platform'

/** Changes whenever the tablet changes hands. */
const TURN_KEY = 'ravelo.drawer.turn'

export function tellOtherWindows(): void {
  safeStorage.write(TURN_KEY, String(Date.now()))
}

/**
 * Reloads this window when the tablet changes hands in another one: it still shows the last child's
 * things.
 */
export function followOtherWindows(): void {
  window.addEventListener('storage', ({ key }) => {
    if (key === TURN_KEY) window.location.reload()
  })
  // On the way back browsers show a page as it was left, and tell it of nothing that happened since.
  window.addEventListener('pageshow', ({ persisted }) => {
    if (!persisted) return
    // The offline app has the page for sure, also where a busy tablet answers late.
    if (useInstallStore.getState().offline === 'ready') window.location.reload()
    else void reloadIfServed()
  })
}
