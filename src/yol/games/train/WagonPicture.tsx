import { foldUpperHome, WAGON_LENGTHS, type WagonKind } from '@tuvo/lessons'
import { stoneColorVar } from '@tuvo/ui'
import { TrainWagon, WAGON_SQUARE } from '@tuvo/ui/drawing/games'

interface WagonPictureProps {
  kind: WagonKind
  degree: number
}

/** A wagon, loaded with the stone that it sounds. */
export function WagonPicture({ kind, degree }: WagonPictureProps) {
  const squares = WAGON_LENGTHS[kind]
  const paint = stoneColorVar(degree)
  const load =
    kind === 'rest'
      ? {}
      : { paint, label: foldUpperHome(degree), ink: paint.replace(/\)$/, '-ink)') }
  return (
    <svg viewBox={`0 20 ${squares * WAGON_SQUARE} 66`} aria-hidden="true">
      <TrainWagon squares={squares} {...load} />
    </svg>
  )
}
