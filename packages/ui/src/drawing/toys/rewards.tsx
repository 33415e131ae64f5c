/*
 * Draws a star, a flame and a medal as toys without props, from cut shapes and plain paths.
 */
import { Cut, starPath } from '../cut'

/** What a child has earned stands on a shelf. */
export function StarToy() {
  return <Cut d={starPath(34)} paint="var(--g-honey)" height={6} />
}

export function FlameToy() {
  return (
    <>
      <Cut
        d="M2 -70C8 -54 27 -46 27 -25A27 27 0 0 1 -27 -25C-27 -40 -15 -42 -14 -56C-6 -54 0 -60 2 -70Z"
        paint="var(--g-honey)"
        height={6}
      />
      <path
        d="M1 -40C5 -31 13 -28 13 -17A13 13 0 0 1 -13 -17C-13 -26 -3 -28 1 -40Z"
        fill="var(--g-wall)"
      />
    </>
  )
}

export function MedalToy() {
  // The ribbons come first because they hang down to -44, below the medal's top edge at -48, and
  // the disc has to cover their ends.
  return (
    <>
      <Cut d="M-17 -70H-3L6 -44H-8ZM17 -70H3L-6 -44H8Z" paint="var(--g-sky)" height={4} />
      <Cut
        d="M0 -48A24 24 0 1 1 0 0A24 24 0 1 1 0 -48Z"
        paint="var(--g-honey)"
        height={6}
        hasShadow={false}
      />
      <path d={starPath(12, -12)} fill="var(--g-wall)" />
    </>
  )
}
