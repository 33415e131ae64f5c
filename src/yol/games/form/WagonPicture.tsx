import { stoneColorVar } from '@tuvo/ui'
import { TrainWagon } from '@tuvo/ui/drawing/games'
import type { WagonId } from './rules'

const PAINT_DEGREE: Record<WagonId, number> = { A: 1, B: 3, C: 5 }

/** A short wagon with its letter. */
export function WagonPicture({ id }: { id: WagonId }) {
  const paint = stoneColorVar(PAINT_DEGREE[id])
  return (
    <svg className="form-picture" viewBox="0 20 44 66" aria-hidden="true">
      <TrainWagon squares={1} paint={paint} label={id} ink={paint.replace(/\)$/, '-ink)')} />
    </svg>
  )
}
