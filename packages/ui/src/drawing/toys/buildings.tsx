/*
 * Draws buildings and built toys in a shared coordinate space: the foot stands at y 0, x 0 is the
 * middle and negative y goes up, which suits the view box of ToyPiece. Walls come before roofs and
 * windows, since later shapes cover earlier ones.
 */
import { Cut } from '../cut'

interface RoofProps {
  /**
   * Optional, so that a toy can also be rendered without props, as ToyPiece does.
   */
  roof?: string
}

/** The home: its roof is red, as the home note. */
export function House({ roof = 'var(--g-stone-1)' }: RoofProps) {
  return (
    <>
      <Cut d="M-20 0V-27H20V0Z" paint="var(--g-wall)" />
      <Cut d="M-28 -25L0 -50L28 -25Z" paint={roof} height={4} hasShadow={false} />
      <path d="M-6 2V-10a6 6 0 0 1 12 0V2Z" fill="var(--g-door)" />
      <circle cy={-33.5} r={4} fill="var(--g-window)" />
    </>
  )
}

export function Hut({ roof = 'var(--g-sky)' }: RoofProps) {
  return (
    <>
      <Cut d="M-14 0V-22H14V0Z" paint="var(--g-wall)" />
      <Cut d="M-20 -20L0 -40L20 -20Z" paint={roof} height={4} hasShadow={false} />
      <rect x={-5} y={-15} width={10} height={10} rx={2} fill="var(--g-window)" />
    </>
  )
}

/**
 * The blue band follows the taper of the wall: at y -16 the wall is about 11.9 wide on either side
 * of the middle, hence the 12.
 */
export function Tower() {
  return (
    <>
      <Cut d="M-13 0L-9 -58H9L13 0Z" paint="var(--g-wall)" />
      <path d="M-12 -16L-10.8 -32H10.8L12 -16Z" fill="var(--g-sky)" />
      <Cut d="M-12 -60H12V-74H-12Z" paint="var(--g-window)" height={3} hasShadow={false} />
      <Cut d="M-16 -75L0 -92L16 -75Z" paint="var(--g-sky)" height={3} hasShadow={false} />
    </>
  )
}

export function Blocks() {
  return (
    <>
      <Cut d="M-30 0V-26H-4V0Z" paint="var(--g-wall)" />
      <Cut d="M2 0V-26H28V0Z" paint="var(--g-sky)" />
      <Cut d="M-14 -31V-57H12V-31Z" paint="var(--g-leaf)" height={4} hasShadow={false} />
    </>
  )
}

export function Sign() {
  return (
    <>
      <Cut d="M-2.5 0V-34H2.5V0Z" height={4} />
      <Cut d="M-18 -36H14L22 -28L14 -20H-18Z" paint="var(--g-wall)" height={4} hasShadow={false} />
    </>
  )
}

const lights = [-40, -20, 0, 20, 40]

/** A small theatre. */
export function Stage() {
  // The dark opening repeats the curtain's inner edge, from -44 to 44 with the same curve, so
  // change both paths together.
  return (
    <>
      <Cut d="M-64 0V-12H64V0Z" height={7} />
      <Cut
        d="M-56 -12V-70Q-56 -78 -48 -78H48Q56 -78 56 -70V-12H44V-54Q0 -70 -44 -54V-12Z"
        paint="var(--g-curtain)"
        hasShadow={false}
      />
      <path d="M-44 -12V-54Q0 -70 44 -54V-12Z" fill="var(--g-stage)" />
      <path d="M-30 -12L-7 -60H7L30 -12Z" fill="var(--g-beam)" />
      {lights.map((x) => (
        <circle key={x} cx={x} cy={-74} r={3} fill="var(--g-honey)" />
      ))}
    </>
  )
}
