import type { Slots } from '../../kit'
import type { BridgeStop } from './rules'

/** What the river shows of the bridge, as a world and flat. */
export interface RiverProps {
  stops: readonly BridgeStop[]
  /** The stone in each gap. */
  laid: Slots<number>
  /** The gap whose stone doesn't fit. */
  wrong: number | undefined
  /** A stone is chosen and waits for its gap. */
  isChoosing: boolean
  /** The stones don't show which notes they are. */
  isHidden: boolean
  isLocked: boolean
  /** The stop on which Zunu stands. */
  here: number
  isCrossed: boolean
  isLit(degree: number): boolean
  onGap(gap: number): void
}

export function stoneStateIn({ wrong, isLit }: RiverProps, { gap }: BridgeStop, degree: number) {
  if (gap !== undefined && gap === wrong) return 'no'
  return isLit(degree) ? 'lit' : 'idle'
}
