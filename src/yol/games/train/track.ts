import type { WagonKind } from '@tuvo/lessons'

/** What the track shows of the train, as a world and flat. */
export interface TrackProps {
  track: number
  wagons: readonly WagonKind[]
  degree: number
  isDriving: boolean
  rollMs: number
  isLocked: boolean
  /** Each refusal makes Zunu shake his head. */
  shakes: number
  isLit(wagon: number): boolean
  labelOf(wagon: number): string
  onTakeOff(wagon: number): void
}
