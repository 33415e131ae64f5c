import { connectNarrationElement, getAudioGraph } from '@tuvo/dsp'
import { COURSE_ID } from '@tuvo/lessons/progress'
import { getNarrationElement } from '../../audio'

const OPENING_NARRATION_URL = `${import.meta.env.BASE_URL}packs/${COURSE_ID}/ses/acilis.tr.mp3`
const PROBE_ABORT_MS = 1500

/** Whether Zunu's greeting is there. A host may answer a missing file with a page. */
export async function probeOpeningNarration(): Promise<boolean> {
  const abort = new AbortController()
  const timer = window.setTimeout(() => abort.abort(), PROBE_ABORT_MS)
  try {
    const { ok, headers } = await fetch(OPENING_NARRATION_URL, {
      method: 'HEAD',
      signal: abort.signal,
    })
    return ok && /^audio\//i.test(headers.get('content-type') ?? '')
  } catch {
    return false
  } finally {
    window.clearTimeout(timer)
  }
}

/** Plays the greeting; `onEnd` also follows when it can't play. Answers how to stop it. */
export function playOpeningNarration(onEnd: () => void): () => void {
  // The shared element was primed by the tap: a fresh one would not be allowed to play everywhere.
  const element = getNarrationElement()
  if (!element) {
    onEnd()
    return () => {}
  }
  const graph = getAudioGraph()
  if (graph) connectNarrationElement(graph, element)
  element.addEventListener('ended', onEnd)
  element.addEventListener('error', onEnd)
  element.src = OPENING_NARRATION_URL
  let isStopped = false
  // Stopping also refuses a play that has not begun: the child has gone elsewhere by then.
  element.play().catch(() => {
    if (!isStopped) onEnd()
  })
  return () => {
    isStopped = true
    element.removeEventListener('ended', onEnd)
    element.removeEventListener('error', onEnd)
    element.pause()
  }
}
