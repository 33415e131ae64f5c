const ANSWER_LIMIT_MS = 3000

/** Every version of the app names its start file anew. */
function startFileOf(page: Document): string | null | undefined {
  return page.querySelector('script[type="module"]')?.getAttribute('src')
}

/** What there is at this page's address: the same page, that of another version, or no answer. */
export type ServedPage = 'same' | 'replaced' | 'silent'

async function askForPage(): Promise<ServedPage> {
  const limit = new AbortController()
  const timer = setTimeout(() => limit.abort(), ANSWER_LIMIT_MS)
  try {
    const address = `${import.meta.env.BASE_URL}index.html`
    const answer = await fetch(address, { cache: 'no-cache', signal: limit.signal })
    if (!answer.ok) return 'silent'
    const served = startFileOf(new DOMParser().parseFromString(await answer.text(), 'text/html'))
    return served && served !== startFileOf(document) ? 'replaced' : 'same'
  } catch {
    return 'silent'
  } finally {
    clearTimeout(timer)
  }
}

let asked: Promise<ServedPage> | undefined

/**
 * What can't be loaded is most often a file of a version that the server no longer has. The app is
 * then opened anew, at the same address. Answers what was there.
 */
export function reopenIfReplaced(): Promise<ServedPage> {
  // The missing file and the screen that needed it both ask.
  asked ??= askForPage().then((served) => {
    asked = undefined
    if (served === 'replaced') window.location.reload()
    return served
  })
  return asked
}
