/*
 * Draws the things beside a railway: rock, grass, station clock, station house and steam. Apart
 * from the puff, they stand on y 0 with the origin near the middle of the foot, so a caller places
 * them by a point on the ground. They return bare SVG groups and need an `svg` around them.
 */
import { BIRCH, Cut } from '../cut'

export function Rock() {
  return (
    <>
      <Cut d="M-24 0C-28 -14 -18 -26 -6 -28C8 -32 24 -20 25 0Z" paint="var(--g-rock)" />
      <path
        d="M-11 -18Q-5 -24 3 -22"
        fill="none"
        stroke={BIRCH}
        strokeWidth={4}
        strokeLinecap="round"
      />
    </>
  )
}

export function Tuft() {
  return (
    <Cut
      d="M-14 0C-16 -12 -20 -18 -24 -22C-12 -22 -6 -16 -3 -8C-3 -20 2 -30 10 -36C10 -24 10 -18 8 -8C12 -14 18 -18 25 -18C19 -12 17 -6 16 0Z"
      paint="var(--g-leaf)"
      height={4}
      rim={3}
    />
  )
}

/** The clock of a station. */
export function Clock() {
  // The dial has radius 19 round (0, -63): its lower edge meets the top of the post at y -44, and
  // the hands meet in its centre.
  return (
    <>
      <Cut d="M-2.5 0V-44H2.5V0Z" height={4} />
      <Cut
        d="M0 -82A19 19 0 1 1 0 -44A19 19 0 1 1 0 -82Z"
        paint="var(--g-wall)"
        height={4}
        hasShadow={false}
      />
      <path
        d="M0 -73V-63L7 -58"
        fill="none"
        stroke="var(--g-sheet-ink)"
        strokeWidth={3.5}
        strokeLinecap="round"
      />
    </>
  )
}

/** The house of a station. */
export function Depot() {
  // The roof begins at y -30, two units below the top of the wall, and is painted later, so no gap
  // shows between them.
  return (
    <>
      <Cut d="M-44 0V-32H44V0Z" paint="var(--g-wall)" />
      <Cut d="M-58 -30L-46 -54H46L58 -30Z" paint="var(--g-sky)" height={4} hasShadow={false} />
      <path d="M-8 2V-14a8 8 0 0 1 16 0V2Z" fill="var(--g-door)" />
      <path d="M-34 -22h14v12h-14zM20 -22h14v12h-14z" fill="var(--g-window)" />
    </>
  )
}

/** A puff of steam. */
export function Puff() {
  return (
    <Cut
      d="M-14 -4A8 8 0 0 1 -12 -19A12 12 0 0 1 10 -22A9 9 0 0 1 14 -4Z"
      paint="var(--g-wall)"
      height={3}
      rim={3}
      hasShadow={false}
    />
  )
}
