import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { readViewportMetrics } from '../../platform'

const HOLD_MS = 250
const REST_MS = 600
const RECHECK_MS = 260
const VIEWPORT_CHANGE = 48

/** The sizes that change with the window, but not with the layout of the page. */
export interface ViewportSignature {
  w: number
  h: number
  vw: number
  vh: number
  portrait: boolean
}

export interface LayoutModeState {
  /** The answer that holds now. */
  mode?: boolean
  /** The answer wanted last, and since when. */
  candidate?: boolean
  candSince: number
  startedAt: number
  committed: boolean
  lastFlip: number
  /** The window as it was when the answer was last settled. */
  sig?: ViewportSignature
}

export const noLayoutMode: LayoutModeState = {
  candSince: 0,
  startedAt: 0,
  committed: false,
  lastFlip: 0,
}

function hasViewportChanged(before: ViewportSignature | undefined, now: ViewportSignature) {
  if (!before) return false
  const sizes = ['w', 'h', 'vw', 'vh'] as const
  return (
    before.portrait !== now.portrait ||
    sizes.some((size) => Math.abs(before[size] - now[size]) >= VIEWPORT_CHANGE)
  )
}

/**
 * Keeps a game from flickering between its world and its flat picture. The answer changes only
 * after a real change of the window, when the new one has held for a moment, and never twice in
 * quick succession.
 */
export function stepLayoutMode(
  state: LayoutModeState,
  wanted: boolean,
  sig: ViewportSignature,
  now: number,
): LayoutModeState {
  if (state.mode === undefined)
    return {
      mode: wanted,
      candidate: wanted,
      candSince: now,
      startedAt: now,
      committed: false,
      lastFlip: now,
      sig,
    }
  const next = wanted === state.candidate ? state : { ...state, candidate: wanted, candSince: now }
  if (next.candidate === next.mode) {
    const isSettled = !next.committed && now - next.startedAt >= HOLD_MS
    return isSettled ? { ...next, committed: true, sig } : next
  }
  const mayChange =
    now - next.candSince >= HOLD_MS &&
    (!next.committed || (hasViewportChanged(next.sig, sig) && now - next.lastFlip >= REST_MS))
  return mayChange ? { ...next, mode: wanted, committed: true, lastFlip: now, sig } : next
}

export function readSignature(): ViewportSignature {
  const { innerWidth: w, innerHeight: h, visualViewport } = window
  return {
    w,
    h,
    vw: visualViewport?.width ?? w,
    vh: readViewportMetrics(window).visualHeight ?? h,
    portrait: h > w,
  }
}

/**
 * Steadies an answer that may flicker while the window changes. `windowOf` tells the window for
 * which the answer was found, where that was earlier.
 */
export function useStableLayoutMode(
  wanted: boolean,
  isEnabled: boolean,
  windowOf = readSignature,
): boolean {
  const state = useRef(noLayoutMode)
  const [mode, setMode] = useState<boolean>()
  const step = useEffectEvent((answer: boolean) => {
    const next = stepLayoutMode(state.current, answer, windowOf(), performance.now())
    state.current = next
    setMode(next.mode)
    return !next.committed || next.candidate !== next.mode
  })
  useEffect(() => {
    if (!isEnabled) return
    let timer: ReturnType<typeof setTimeout> | undefined
    const tick = () => {
      clearTimeout(timer)
      if (step(wanted)) timer = setTimeout(tick, RECHECK_MS)
    }
    tick()
    window.addEventListener('resize', tick)
    window.visualViewport?.addEventListener('resize', tick)
    return () => {
      clearTimeout(timer)
      window.removeEventListener('resize', tick)
      window.visualViewport?.removeEventListener('resize', tick)
    }
  }, [isEnabled, wanted])
  return isEnabled && mode !== undefined ? mode : wanted
}
