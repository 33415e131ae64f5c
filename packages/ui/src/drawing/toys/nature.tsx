/*
 * Draws plants, hills, a bird, a cloud and a boat as toys around a foot near the origin, with
 * negative y going up. None of them takes props, so they can be handed to ToyPiece as they are,
 * and other drawings place them inside transformed groups.
 */
import { BIRCH, Cut } from '../cut'

/**
 * The trunk reaches up to -18 and the crown comes down to -14, so the crown, painted later, hides
 * the joint.
 */
export function Tree() {
  return (
    <>
      <Cut d="M-3 0V-18H3V0Z" height={4} />
      <Cut
        d="M0 -62C15 -62 21 -50 20 -36S10 -14 0 -14S-19 -22 -20 -36S-15 -62 0 -62Z"
        paint="var(--g-leaf)"
      />
    </>
  )
}

export function Fir() {
  return (
    <>
      <Cut d="M-3 0V-14H3V0Z" height={4} />
      <Cut d="M0 -66L12 -44H7L17 -26H11L21 -10H-21L-11 -26H-17L-7 -44H-12Z" paint="var(--g-leaf)" />
    </>
  )
}

export function Bush() {
  return (
    <Cut
      d="M-20 0C-24 -12 -14 -18 -10 -16C-8 -26 8 -26 10 -16C16 -19 24 -12 20 0Z"
      paint="var(--g-leaf)"
      height={4}
    />
  )
}

/**
 * Half discs of radius 46, 30 and 14 are painted from large to small; a smaller one painted first
 * would vanish under the next.
 */
export function Arches() {
  return (
    <>
      <Cut d="M-46 0A46 46 0 0 1 46 0Z" paint="var(--g-sky)" height={6} />
      <g stroke={BIRCH} strokeWidth={4}>
        <path d="M-30 0A30 30 0 0 1 30 0Z" fill="var(--g-wall)" />
        <path d="M-14 0A14 14 0 0 1 14 0Z" fill="var(--g-leaf)" />
      </g>
    </>
  )
}

export function Hill() {
  return <Cut d="M-62 0Q-46 -54 -10 -62Q34 -66 62 0Z" paint="var(--g-leaf-2)" height={6} />
}

/**
 * The white cap shares the summit's control point at -88 and ends close to the slope, which is
 * about 20.9 from the middle at y -54.
 */
export function Peak() {
  return (
    <>
      <Cut d="M-50 0L-8 -78Q0 -88 8 -78L50 0Z" paint="var(--g-sky)" height={6} />
      <path d="M-21 -54L-6 -80Q0 -88 6 -80L21 -54L10 -46L0 -55L-10 -46Z" fill="var(--g-wall)" />
    </>
  )
}

export function Bird() {
  return (
    <>
      <Cut
        d="M-20 -12C-18 -26 -2 -30 6 -22C9 -32 22 -30 21 -20L28 -17L20 -14C18 -4 8 0 -2 0C-12 0 -18 -2 -28 -8Z"
        paint="var(--g-wall)"
      />
      <circle cx={14} cy={-21} r={2} fill="var(--g-sheet-ink)" />
      <path d="M-10 -13Q0 -6 8 -14Q2 -20 -10 -13Z" fill={BIRCH} />
    </>
  )
}

export function Cloud() {
  return (
    <Cut
      d="M-30 0A11 11 0 0 1 -26 -21A16 16 0 0 1 4 -27A13 13 0 0 1 26 -18A9.5 9.5 0 0 1 28 0Z"
      paint="var(--g-wall)"
    />
  )
}

export function Boat() {
  return (
    <>
      <Cut d="M-24 -9H24L16 4H-16Z" height={4} />
      <Cut d="M-2 -14V-46L20 -14Z" paint="var(--g-wall)" height={3} hasShadow={false} />
      <Cut d="M-7 -14V-36L-20 -14Z" paint="var(--g-sky)" height={3} hasShadow={false} />
    </>
  )
}
