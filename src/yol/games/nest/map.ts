import { foldUpperHome, type NestLevel, nestEdgeKey } from '@tuvo/lessons'
import { useTranslation } from 'react-i18next'
import type { GameStoneState } from '../../kit'

/** What the map shows of the walk, as a world and flat. */
export interface MapProps {
  level: NestLevel
  /** The stones walked, by their places in the level; Zunu stands on the last. */
  path: readonly number[]
  /** The stones that he can reach now. */
  neighbours: readonly number[]
  isLocked: boolean
  /** He has walked wrong and starts again. */
  isLost: boolean
  isHome: boolean
  stateOf(stone: number): GameStoneState
  onTap(stone: number): void
}

export function walkedPlanks(path: readonly number[]): Set<string> {
  return new Set(path.slice(1).map((stone, index) => nestEdgeKey(path[index]!, stone)))
}

export function useMapStoneLabel({ stones }: NestLevel) {
  const { t } = useTranslation()
  return (index: number) =>
    t('e4a.nest.stone', { n: index + 1, d: foldUpperHome(stones[index] ?? 1) })
}
