import { type RefObject, useEffect, useEffectEvent, useRef } from 'react'
import { mediaMatches, REDUCED_MOTION } from '../../platform'

/** Starts an animation where the device can show one and the user wants to see it. */
export function animate(
  element: Element | null | undefined,
  frames: Keyframe[],
  timing: KeyframeAnimationOptions,
): void {
  if (!element || !('animate' in element) || mediaMatches(REDUCED_MOTION)) return
  element.animate(frames, timing)
}

/** Acts on every new value but 0. A game that is shown again has none. */
export function useNewValue(value: number, act: () => void): void {
  const known = useRef(0)
  const actNow = useEffectEvent(act)
  useEffect(() => {
    if (value !== 0 && value !== known.current) actNow()
    known.current = value
  }, [value])
}

/** Plays an animation for every new value but 0. */
export function useMotion(
  element: RefObject<Element | null>,
  trigger: number,
  frames: Keyframe[],
  timing: KeyframeAnimationOptions,
): void {
  useNewValue(trigger, () => animate(element.current, frames, timing))
}

/** A piece dips or jumps by so many pixels and comes back. */
export function hopFrames(height: number): Keyframe[] {
  return [
    { transform: 'translateZ(0)' },
    { transform: `translateZ(${height}px)`, offset: 0.3 },
    { transform: 'translateZ(0)' },
  ]
}

export function shakeFrames(steps: readonly number[], move: (step: number) => string): Keyframe[] {
  return steps.map((step) => ({ transform: move(step) }))
}
