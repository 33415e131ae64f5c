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

/**
 * Plays the greeting. `onEnd` is also called if it can't play. Answers a function that stops it.
 */
export function playOpeningNarration(onEnd: () => void): () => void {
  // The tap has allowed the shared element to play. Some browsers would refuse a new one.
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
  // Stopping also rejects a play that hasn't begun. That must not count as its end.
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
