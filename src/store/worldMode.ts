import { createContext, useContext, useState, useSyncExternalStore } from 'react'
import { REDUCED_MOTION, safeStorage, useMediaQuery } from '../platform'
import { classifyFrames, type FrameStats, type FrameVerdict } from './frameProbe'

const PREF_KEY = 'ravelo.yol.3b'
const STRIKES_KEY = 'ravelo.yol.3b.slow'
const SLOW_STRIKES = 2

export type WorldPref = 'on' | 'off' | 'auto'
export type WorldChoice = 'world' | 'flat'

interface Snapshot {
  pref: WorldPref
  /** Whether this device was found too slow for the tilted worlds. */
  slow: boolean
}

let snapshot: Snapshot | undefined
let probe: 'idle' | 'running' | 'done' = 'idle'
const subscribers = new Set<() => void>()

function readPref(): WorldPref {
  const stored = safeStorage.read(PREF_KEY)
  if (stored === '1') return 'on'
  return stored === '0' ? 'off' : 'auto'
}

/** How many frame probes in a row were slow. */
export function readSlowStrikes(): number {
  return Number(safeStorage.read(STRIKES_KEY)) || 0
}

function readSnapshot(): Snapshot {
  snapshot ??= { pref: readPref(), slow: readSlowStrikes() >= SLOW_STRIKES }
  return snapshot
}

function changeSnapshot(change: Partial<Snapshot>): void {
  snapshot = { ...readSnapshot(), ...change }
  for (const notify of subscribers) notify()
}

function subscribe(listener: () => void): () => void {
  subscribers.add(listener)
  return () => subscribers.delete(listener)
}

export function setWorldPref(isOn: boolean): void {
  safeStorage.write(PREF_KEY, isOn ? '1' : '0')
  if (isOn) safeStorage.remove(STRIKES_KEY)
  changeSnapshot(isOn ? { pref: 'on', slow: false } : { pref: 'off' })
}

export function supports3d(): boolean {
  try {
    return CSS.supports('transform-style', 'preserve-3d') && CSS.supports('perspective', '1px')
  } catch {
    return false
  }
}

export interface WorldInputs extends Snapshot {
  supports3d: boolean
  reducedMotion: boolean
}

export function chooseWorldMode(inputs: WorldInputs): WorldChoice {
  if (!inputs.supports3d || inputs.reducedMotion || inputs.pref === 'off') return 'flat'
  return inputs.pref === 'auto' && inputs.slow ? 'flat' : 'world'
}

/**
 * Whether games draw a tilted world or a flat picture. `mode` stays as it was when the component
 * appeared, so a game under way never changes its look; `liveMode` follows every change.
 */
export function useWorldMode() {
  const { pref, slow } = useSyncExternalStore(subscribe, readSnapshot)
  const reducedMotion = useMediaQuery(REDUCED_MOTION)
  const supported = supports3d()
  const liveMode = chooseWorldMode({ supports3d: supported, reducedMotion, pref, slow })
  const [mode] = useState(liveMode)
  return { mode, liveMode, pref, slow, supported }
}

/**
 * Whether the step draws worlds. It is decided when the step appears, so that all rounds of a game
 * look alike.
 */
export const WorldChosen = createContext<boolean | undefined>(undefined)

export function useWorldOn(): { on: boolean } {
  const { mode } = useWorldMode()
  return { on: useContext(WorldChosen) ?? mode === 'world' }
}

/** Answers whether the caller has to measure its frames. At most one scene does in each visit. */
export function beginFrameProbe(): boolean {
  const { pref, slow } = readSnapshot()
  if (probe !== 'idle' || pref !== 'auto' || slow) return false
  probe = 'running'
  return true
}

/** Records what a probe has found. Without stats it was disturbed and proves nothing. */
export function finishFrameProbe(stats?: FrameStats): FrameVerdict {
  const verdict = stats ? classifyFrames(stats) : 'unknown'
  probe = verdict === 'unknown' ? 'idle' : 'done'
  if (verdict === 'ok') safeStorage.remove(STRIKES_KEY)
  if (verdict === 'slow') safeStorage.write(STRIKES_KEY, String(readSlowStrikes() + 1))
  if (verdict !== 'unknown') changeSnapshot({ slow: verdict === 'slow' })
  return verdict
}

export function cancelFrameProbe(): void {
  if (probe === 'running') probe = 'idle'
}
