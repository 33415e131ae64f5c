import type { Locator } from '@playwright/test'
import type { GameKind, GameSpec, LevelOf } from '@tuvo/lessons'
import type { sceneOf } from '@tuvo/lessons/solve'
import type { Child, Spot } from '../child'

type Game<Kind extends GameKind> = Extract<GameSpec, { kind: Kind }>

/** What a child does to win one level of a game. */
export type Ways = {
  [Kind in GameKind]: (
    child: Child,
    level: 'levels' extends keyof Game<Kind> ? LevelOf<Game<Kind>> : Game<Kind>,
    scene: ReturnType<typeof sceneOf>,
  ) => Promise<unknown>
}

export const countTo = (count: number) => [...Array(count).keys()]

export const padsOf = (degrees: readonly (number | string)[]) =>
  degrees.map((degree) => `yol-pad-${degree}`)

/** The tunes that a game offers, once the child's own ones have come from its shelf. */
export async function offeredTunes(child: Child, kind: GameKind): Promise<Locator> {
  const tunes = child.page.getByTestId(new RegExp(`^yol-${kind}-(pick|tune)-`))
  const own = tunes.filter({ hasText: 'Your piece' })
  await child.until('my own piece', () => own.count())
  return tunes
}

/** The middle of a place in a row, from 0 to 1. */
export const middleOf = (place: number, count: number) => (place + 0.5) / count

/** The way of a finger that doesn't jump from corner to corner. */
export function line(corners: Spot[]): Spot[] {
  const PARTS = 8
  const legs = corners.slice(1).map(([x, y], leg) => {
    const [fromX, fromY] = corners[leg]
    return countTo(PARTS).map((part): Spot => {
      const share = (part + 1) / PARTS
      return [fromX + (x - fromX) * share, fromY + (y - fromY) * share]
    })
  })
  return [corners[0], ...legs.flat()]
}
