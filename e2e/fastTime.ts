import type { Page } from '@playwright/test'

const OPENED = new Date('2026-03-02T10:00')
/** Where the clock is stopped. It lies ahead, because the clock runs by itself until then. */
const BEGINNING = new Date('2026-03-02T10:05')
/** How much faster animations run, to keep up with the clock. */
const SCREEN_SPEED = 20

/**
 * Gives a page a clock of its own, which only `page.clock.runFor` moves: minutes of a lesson pass in
 * seconds, and on a busy machine as in real time. The sound keeps the same clock. Call it before the
 * page opens.
 */
export async function runOnFastTime(page: Page): Promise<void> {
  await page.clock.install({ time: OPENED })
  await page.clock.pauseAt(BEGINNING)
  await page.addInitScript(() => {
    Object.defineProperty(BaseAudioContext.prototype, 'currentTime', {
      get: () => performance.now() / 1000,
    })
  })
  const screen = await page.context().newCDPSession(page)
  await screen.send('Animation.enable')
  await screen.send('Animation.setPlaybackRate', { playbackRate: SCREEN_SPEED })
}
