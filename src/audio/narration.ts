import { connectNarrationElement, getAudioGraph } from '@tuvo/dsp'
import { guardPlay, type PlayGuardHandle } from './guard'

/** The length that a narration without a known duration counts as. */
export const NARRATION_FALLBACK_SEC = 30
export const SILENT_WAV_URL =
  'data:audio/wav;base64,UklGRiYAAABXQVZFZm10IBAAAAABAAEAQB8AAEAfAAABAAgAZGF0YQIAAACAgA=='

let shared: HTMLAudioElement | null = null

/** The one audio element for narration; null where there are none. */
export function getNarrationElement(): HTMLAudioElement | null {
  if (!shared && typeof Audio !== 'undefined') {
    shared = new Audio()
    shared.preload = 'auto'
  }
  return shared
}

/** Plays a silent sound inside a tap, so that later narration may start by itself. */
export async function primeNarration(): Promise<void> {
  const element = getNarrationElement()
  if (!element?.paused) return
  try {
    const graph = getAudioGraph()
    if (graph) connectNarrationElement(graph, element)
    element.src = SILENT_WAV_URL
    await element.play()
    if (element.src === SILENT_WAV_URL) element.pause()
  } catch {
    // Then narration waits for a tap of its own.
  }
}

export interface NarrationState {
  status: 'checking' | 'ready' | 'missing'
  playing: boolean
  /** It has loaded or failed, and what was to play by itself has played. */
  settled: boolean
  heard: boolean
}

export const UNKNOWN_NARRATION: NarrationState = {
  status: 'checking',
  playing: false,
  settled: false,
  heard: false,
}

function remainingSeconds(element: HTMLAudioElement): number {
  const { duration, currentTime } = element
  return Number.isFinite(duration) ? duration - currentTime : NARRATION_FALLBACK_SEC
}

type Report = (change: Partial<NarrationState>) => void

/** Plays the narration from its beginning, or pauses it. */
export function toggleNarration(report: Report): void {
  const element = getNarrationElement()
  if (!element) return
  if (!element.paused) {
    element.pause()
    return
  }
  element.currentTime = 0
  element.play().catch((error: DOMException) => {
    // A pause or another file interrupts a play that has not begun: nothing is missing then.
    if (error.name !== 'AbortError') report({ status: 'missing', settled: true })
  })
}

/** Loads a narration file and reports what becomes of it, until the returned function is called. */
export function followNarration(
  url: string,
  wantsAutoPlay: () => boolean,
  report: Report,
): () => void {
  const element = getNarrationElement()
  if (!element) {
    report({ status: 'missing', settled: true })
    return () => {}
  }
  let guard: PlayGuardHandle | undefined
  const reactions = {
    loadedmetadata() {
      const isAutoPlaying = wantsAutoPlay()
      report({ status: 'ready', heard: false, settled: !isAutoPlaying })
      // The offline cache keeps whole files, and an audio element asks only for parts.
      fetch(url).catch(() => {})
      if (isAutoPlaying) element.play().catch(() => report({ settled: true }))
    },
    error() {
      report({ status: 'missing', settled: true })
    },
    play() {
      guard?.cancel()
      guard = guardPlay(
        remainingSeconds(element),
        (heard) => report({ playing: false, settled: true, heard }),
        { halt: () => element.pause() },
      )
      report({ playing: true })
    },
    pause() {
      // An element that reaches its end pauses first; it was heard all the same.
      if (element.ended) return
      guard?.cancel()
      report({ playing: false, settled: true })
    },
    ended() {
      guard?.cancel()
      report({ playing: false, settled: true, heard: true })
    },
  }
  const react = ({ type }: Event) => {
    if (element.src !== SILENT_WAV_URL) reactions[type as keyof typeof reactions]()
  }
  const events = Object.keys(reactions)
  for (const event of events) element.addEventListener(event, react)
  element.src = url
  return () => {
    for (const event of events) element.removeEventListener(event, react)
    guard?.cancel()
    element.pause()
    element.removeAttribute('src')
    element.load()
  }
}
