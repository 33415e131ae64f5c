import {
  type AudioGraph,
  getAudioGraph,
  isAudioMoving,
  isAudioRunning,
  resumeAudio,
  untilAudioMoves,
} from '@tuvo/dsp'

export const AUDIO_WAIT_MS = 1500
const GESTURES = ['pointerup', 'touchend', 'click', 'keydown'] as const

/** Plays one silent sample. Within a touch or a click, this starts the sound on some devices. */
export function unlockAudio(): AudioGraph | null {
  const graph = getAudioGraph()
  try {
    if (graph) {
      const source = graph.ctx.createBufferSource()
      source.buffer = graph.ctx.createBuffer(1, 1, 22050)
      source.connect(graph.ctx.destination)
      source.start()
    }
  } catch {
    // The next gesture tries again.
  }
  return graph
}

/** Answers whether the graph sounds, as soon as it does or when the time is up. */
export async function waitForAudioRunning(
  graph: AudioGraph | null,
  timeoutMs = AUDIO_WAIT_MS,
): Promise<boolean> {
  if (!graph) return false
  resumeAudio(graph)
  return untilAudioMoves(graph.ctx, timeoutMs)
}

/**
 * Begins a playback as soon as sound can be heard, or in silence where it can't. Every playback
 * starts here.
 */
export function whenReady(begin: (isHeard: boolean) => void): void {
  const graph = unlockAudio()
  if (!graph) begin(false)
  else if (isAudioMoving(graph.ctx)) begin(true)
  else waitForAudioRunning(graph).then(begin)
}

/**
 * Tells why a playback wasn't heard: true if it was only cut short, as Zunu began to read or the
 * page was left; false if the device is silent.
 */
export function wasCutShort(wasHeard: boolean): boolean {
  const graph = wasHeard ? null : getAudioGraph()
  return graph !== null && isAudioMoving(graph.ctx)
}

/** Calls back once, when the sound of the application starts to run. */
export function onAudioRunning(callback: () => void): () => void {
  const ctx = getAudioGraph()?.ctx
  if (typeof ctx?.addEventListener !== 'function') return () => {}
  const unsubscribe = () => ctx.removeEventListener('statechange', report)
  const report = () => {
    if (ctx.state !== 'running') return
    unsubscribe()
    callback()
  }
  ctx.addEventListener('statechange', report)
  return unsubscribe
}

/** Tries to unlock the sound at every gesture until it runs. */
export function unlockOnFirstGesture(target: EventTarget = document): () => void {
  const remove = () => {
    for (const gesture of GESTURES) target.removeEventListener(gesture, unlock, true)
  }
  const unlock = () => {
    const graph = unlockAudio()
    if (graph && isAudioRunning(graph.ctx)) remove()
  }
  for (const gesture of GESTURES)
    target.addEventListener(gesture, unlock, { capture: true, passive: true })
  return remove
}
