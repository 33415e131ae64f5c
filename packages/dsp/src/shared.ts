import { type AudioGraph, createAudioGraph } from './graph'
import { findOutput, followOutputs } from './outputs'
import { isAudioRunning, untilAudioMoves } from './waking'

const RESUME_TIMEOUT_MS = 1000

let shared: AudioGraph | null = null
/** A media element can feed only one source node, for good. */
const routedElements = new WeakSet<HTMLMediaElement>()

function contextConstructor(): typeof AudioContext | undefined {
  if (typeof window === 'undefined') return undefined
  const { webkitAudioContext } = window as { webkitAudioContext?: typeof AudioContext }
  return window.AudioContext ?? webkitAudioContext
}

type AudioSession = 'playback' | 'play-and-record'

/** Tells a tablet what its sound is for. Otherwise its silent switch would mute the music. */
export function setAudioSession(type: AudioSession): void {
  const { audioSession } = navigator as { audioSession?: { type: string } }
  if (audioSession) audioSession.type = type
}

/** A graph on a new context; null where the platform has no sound or refuses another context. */
export function openAudioGraph(options?: AudioContextOptions): AudioGraph | null {
  const Context = contextConstructor()
  if (!Context) return null
  try {
    setAudioSession('playback')
    const ctx = new Context(options)
    // Without any headphones Chrome fails at the first touch, and never wakes up again unless it is
    // put to sleep first.
    ctx.addEventListener('error', () => void ctx.suspend().catch(() => {}))
    followOutputs(ctx)
    return createAudioGraph(ctx)
  } catch {
    return null
  }
}

/** Asks a suspended graph to sound; browsers refuse until the user has touched the page. */
export function resumeAudio({ ctx }: AudioGraph): void {
  findOutput(ctx)
  if (!isAudioRunning(ctx)) ctx.resume().catch(() => {})
}

/** The one graph of the application, resumed where the browser allows it; null without sound. */
export function getAudioGraph(): AudioGraph | null {
  shared ??= openAudioGraph({ latencyHint: 'interactive' })
  if (shared) resumeAudio(shared)
  return shared
}

/** Asks the shared context to run and answers whether it does, after a second at the latest. */
export async function ensureAudioRunning(): Promise<boolean> {
  const ctx = getAudioGraph()?.ctx
  if (!ctx) return false
  const moves = untilAudioMoves(ctx, RESUME_TIMEOUT_MS)
  if (isAudioRunning(ctx)) return moves
  const refused = new Promise<false>((resolve) => ctx.resume().catch(() => resolve(false)))
  return Promise.race([moves, refused])
}

/** Lets a media element sound through the graph; false where the browser can't do that. */
export function connectNarrationElement(graph: AudioGraph, element: HTMLMediaElement): boolean {
  if (typeof graph.ctx.createMediaElementSource !== 'function') return false
  if (!routedElements.has(element)) {
    graph.ctx.createMediaElementSource(element).connect(graph.narrationBus)
    routedElements.add(element)
  }
  return true
}

/** Calls back each time the page becomes hidden, until the returned function is called. */
export function onPageHidden(callback: () => void): () => void {
  if (typeof document === 'undefined') return () => {}
  const report = () => {
    if (document.visibilityState === 'hidden') callback()
  }
  document.addEventListener('visibilitychange', report)
  return () => document.removeEventListener('visibilitychange', report)
}
