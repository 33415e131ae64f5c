import { STARTER_TUNES } from '../../starters'

/** Some games are played with the child's own tunes; they must also go without one. */
export function startersOn(pads: number[], least = 1): number[][] | undefined {
  const tunes = Object.values(STARTER_TUNES).filter((tune) =>
    tune.every((degree) => pads.includes(degree)),
  )
  return tunes.length >= least ? tunes : undefined
}
