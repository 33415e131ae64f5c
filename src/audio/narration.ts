import {
  type AudioGraph,
  connectNarrationElement,
  getAudioGraph,
  isAudioMoving,
  isAudioRunning,
} from '@tuvo/dsp'
import { whenSeen } from '../platform'
import { guardPlay, PLAY_GUARD_MARGIN_SEC, type PlayGuardHandle } from './guard'
import { AUDIO_WAIT_MS, unlockAudio, waitForAudioRunning } from './unlock'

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
  /**
   * Nothing more will happen by itself: it has loaded or failed, and an automatic play has ended.
   */
  settled: boolean
  heard: boolean
}

export const UNKNOWN_NARRATION: NarrationState = {
  status: 'checking',
  playing: false,
  settled: false,
  heard: false,
}

/** The margin includes the time in which a sleeping sound may have to wake up. */
const READING_MARGIN_SEC = PLAY_GUARD_MARGIN_SEC + AUDIO_WAIT_MS / 1000

function isAudible(): boolean {
  const graph = getAudioGraph()
  return !graph || isAudioRunning(graph.ctx)
}

function remainingSeconds(element: HTMLAudioElement): number {
  const { duration, currentTime } = element
  return Number.isFinite(duration) ? duration - currentTime : NARRATION_FALLBACK_SEC
}

let isSilenced = false

/** Gives way to what the child has begun. A file that is still on its way stays silent, too. */
export function silenceNarration(): void {
  isSilenced = true
  getNarrationElement()?.pause()
}

type Report = (change: Partial<NarrationState>) => void

const readers = new EventTarget()

/** Calls back each time a narration begins, until the returned function is called. */
export function onNarrationBegins(callback: () => void): () => void {
  readers.addEventListener('begin', callback)
  return () => readers.removeEventListener('begin', callback)
}

/**
 * After a call or the lock screen the sound sleeps, and wakes up a little late. Reads from the
 * beginning again then, as nobody has heard it.
 */
async function rewindWhenAwake(element: HTMLAudioElement, graph: AudioGraph): Promise<void> {
  const { src } = element
  const isAwake = await waitForAudioRunning(graph)
  if (element.paused || element.src !== src) return
  if (isAwake) element.currentTime = 0
  else element.pause()
}

/** Must be called within the tap that asks for it, or the browser may refuse. */
function readAloud(element: HTMLAudioElement): Promise<void> {
  const graph = unlockAudio()
  readers.dispatchEvent(new Event('begin'))
  element.currentTime = 0
  if (graph && connectNarrationElement(graph, element) && !isAudioMoving(graph.ctx))
    void rewindWhenAwake(element, graph)
  return element.play()
}

/** Plays the narration from its beginning, or pauses it. */
export function toggleNarration(report: Report): void {
  const element = getNarrationElement()
  if (!element) return
  if (!element.paused) {
    element.pause()
    return
  }
  readAloud(element).catch((error: DOMException) => {
    // A pause or another file has interrupted the play before it began: no file is missing.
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
  isSilenced = false
  let guard: PlayGuardHandle | undefined
  let stopWaiting = () => {}
  const reactions = {
    loadedmetadata() {
      const isAutoPlaying = wantsAutoPlay() && !isSilenced
      report({ status: 'ready', heard: false, settled: !isAutoPlaying })
      // Brings the whole file for the offline cache, as an audio element asks only for parts of it.
      fetch(url).catch(() => {})
      if (!isAutoPlaying) return
      stopWaiting = whenSeen(() => readAloud(element).catch(() => report({ settled: true })))
    },
    error() {
      report({ status: 'missing', settled: true })
    },
    play() {
      guard?.cancel()
      guard = guardPlay(
        remainingSeconds(element),
        (heard) => report({ playing: false, settled: true, heard }),
        { halt: () => element.pause(), audible: isAudible, marginSec: READING_MARGIN_SEC },
      )
      report({ playing: true })
    },
    pause() {
      // An element also pauses when it reaches its end: that isn't an interruption.
      if (element.ended) return
      guard?.cancel()
      report({ playing: false, settled: true })
    },
    ended() {
      guard?.cancel()
      report({ playing: false, settled: true, heard: isAudible() })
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
    stopWaiting()
    guard?.cancel()
    element.pause()
    element.removeAttribute('src')
    element.load()
  }
}
