const ANSWER_LIMIT_MS = 3000

/** Every version of the app names its start file anew. */
function startFileOf(page: Document): string | null | undefined {
  return page.querySelector('script[type="module"]')?.getAttribute('src')
}

async function isReplaced(): Promise<boolean> {
  const limit = new AbortController()
  const timer = setTimeout(() => limit.abort(), ANSWER_LIMIT_MS)
  try {
    const address = `${import.meta.env.BASE_URL}index.html`
    const answer = await fetch(address, { cache: 'no-cache', signal: limit.signal })
    const served = startFileOf(new DOMParser().parseFromString(await answer.text(), 'text/html'))
    return Boolean(served) && served !== startFileOf(document)
  } catch {
    return false
  } finally {
    clearTimeout(timer)
  }
}

let asked: Promise<boolean> | undefined

/**
 * What can't be loaded is most often a file of a version that the server no longer has. The app is
 * then opened anew, at the same address. Answers whether it is.
 */
export function reopenIfReplaced(): Promise<boolean> {
  // The missing file and the screen that needed it both ask.
  asked ??= isReplaced().then((isOutdated) => {
    asked = undefined
    if (isOutdated) window.location.reload()
    return isOutdated
  })
  return asked
}
