/*
 * Draws plywood hands around a local origin, to be placed inside the SVG of a sign or picture.
 * `ClappingHands` uses `Palm` twice, once mirrored, while `PointingHand` has an outline of its
 * own. In both, the cuff is painted first, so that the hand lies over it.
 */
import { BIRCH, BIRCH_LINE, Cut } from '../cut'
import { boxPath, Stroke } from './shapes'

const PALM =
  'M-13 30C-20 20 -21 6 -20 -6V-22a5 5 0 0 1 10 0V-32a5.2 5.2 0 0 1 10.4 0V-34a5.2 5.2 0 0 1 10.4 0V-24a5 5 0 0 1 10 0V0C26 -10 36 -8 32 1C27 12 22 24 13 30Z'
/**
 * The fingertip is the lowest point, at y 29.5: the arc of radius 7.5 hangs below y 22. A drawing
 * that lets the finger touch something must reckon with that.
 */
const FINGER =
  'M-8 22a7.5 7.5 0 0 0 15 0V2a6.5 6.5 0 0 0 12 -1a6 6 0 0 0 11 -3a5.5 5.5 0 0 0 9 -5V-24C39 -38 30 -45 14 -45H6C-6 -45 -13 -39 -19 -29L-29 -13C-33 -5 -23 1 -18 -5L-8 -16Z'

function Cuff({ x, y, hasShadow = false }: { x: number; y: number; hasShadow?: boolean }) {
  return (
    <Cut
      d={boxPath(x, y, 34, 13, 4)}
      paint="var(--g-sky)"
      height={4}
      rim={3}
      hasShadow={hasShadow}
    />
  )
}

function Palm({ hasShadow = false }: { hasShadow?: boolean }) {
  // Cuff and palm take the same `hasShadow`, so the hand casts its shadow as one piece. The thin
  // lines come last and part the fingers.
  return (
    <>
      <Cuff x={-17} y={32} hasShadow={hasShadow} />
      <Cut d={PALM} paint={BIRCH} height={5} rim={3} hasShadow={hasShadow} />
      <Stroke d="M-10 -20V-7M.4 -30V-8M10.8 -24V-7" color={BIRCH_LINE} width={2.5} />
    </>
  )
}

/** A hand that points down with one finger. */
export function PointingHand() {
  return (
    <>
      <Cuff x={-4} y={-56} />
      <Cut d={FINGER} paint={BIRCH} height={4} rim={3} hasShadow={false} />
      <Stroke d="M7 2V-12M19 1V-12M30 -2V-13" color={BIRCH_LINE} width={2.5} />
    </>
  )
}

export function ClappingHands() {
  // Transforms work from the inside out: the left hand is mirrored first, then shrunk, tilted and
  // moved. Only this rear hand has a shadow; the right one is painted over it.
  return (
    <>
      <g transform="translate(-17 6) rotate(-12) scale(.84)">
        <g transform="scale(-1 1)">
          <Palm hasShadow />
        </g>
      </g>
      <g transform="translate(17 6) rotate(12) scale(.84)">
        <Palm />
      </g>
      <Stroke d="M0 -46V-37M-19 -44L-16 -36M19 -44L16 -36" color="currentColor" width={4.5} />
    </>
  )
}
