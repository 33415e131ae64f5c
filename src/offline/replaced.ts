const ANSWER_LIMIT_MS = 3000

/** The name of the start file is different in every version of the app. */
function startFileOf(page: Document): string | null | undefined {
  return page.querySelector('script[type="module"]')?.getAttribute('src')
}

/** What the server has at this page's address: this version, another one, or no answer at all. */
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
 * For when a file of the app can't be loaded. Most often the server has a new version by then, and
 * the old version's files are gone: the page is then reloaded. Answers what the server has.
 */
export function reopenIfReplaced(): Promise<ServedPage> {
  // Two places call this for one missing file: the browser's error event and the screen.
  asked ??= askForPage().then((served) => {
    asked = undefined
    if (served === 'replaced') window.location.reload()
    return served
  })
  return asked
}

/**
 * Reloads the page only if the server or the offline app answers. Else the browser would show its own
 * error page, from which no child finds back.
 */
export async function reloadIfServed(): Promise<ServedPage> {
  const served = await reopenIfReplaced()
  if (served === 'same') window.location.reload()
  return served
}
