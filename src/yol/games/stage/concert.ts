/** What the stage shows of the concert, as a world and flat. */
export interface ConcertProps {
  /** The accessible name of the stage. */
  label: string
  isOpen: boolean
  isPlaying: boolean
  isOver: boolean
  /** The tune that plays, by its stones. */
  notes: readonly number[]
  isLit(stone: number): boolean
}
