/** What the house shows of the ride, as a world and flat. */
export interface HouseProps {
  /** The lowest first. */
  floors: readonly number[]
  lift: number
  /** How long the lift takes to where it is now. */
  moveMs: number
  /** Whether the floors show their notes. */
  isRevealed: boolean
  isSolved: boolean
  shakes: number
}
