export const FIRST_PICTURE = 'first picture'

/** Runs in a page before its own scripts, and marks and tells when its first screen is painted. */
function watch(name) {
  const observer = new MutationObserver(() => {
    // The notice before a week's cover doesn't count.
    if (!document.querySelector('#root main:not(.week-notice)')) return
    observer.disconnect()
    requestAnimationFrame(() =>
      setTimeout(() => {
        performance.mark(name)
        console.info(name)
      }),
    )
  })
  observer.observe(document, { childList: true, subtree: true })
}

/**
 * Opens an address and waits until the page reports its first screen: asking would slow it down.
 */
export async function openUntilFirstPicture(page, address) {
  await page.addInitScript(watch, FIRST_PICTURE)
  await Promise.all([
    page.waitForEvent('console', (message) => message.text() === FIRST_PICTURE),
    page.goto(address),
  ])
}
