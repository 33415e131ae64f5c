import { joinClasses } from '@tuvo/ui'
import { TrainEngine, TrainWagon, WAGON_SQUARE } from '@tuvo/ui/drawing/games'
import type { Ref } from 'react'

const WAGON = 2 * WAGON_SQUARE
const LAMPS = 4

interface TrainLaneProps {
  name: string
  paint: string
  /** The lamp of the beat that sounds now. */
  lamp?: number
  /** What lies under the train: the game moves it by writing "--beats" here. */
  ref: Ref<HTMLDivElement>
  testId: string
}

/** A train that stays in the middle while its rails run under it, a sleeper a beat. */
export function TrainLane({ name, paint, lamp, ref, testId }: TrainLaneProps) {
  return (
    <div className="tempo-lane" role="group" aria-label={name} ref={ref} data-testid={testId}>
      <b>{name}</b>
      <span className="g-pegs g-pegs--small" aria-hidden="true">
        {Array.from({ length: LAMPS }, (_, index) => (
          <i key={index} className={joinClasses(index === lamp && 'is-now')} />
        ))}
      </span>
      <span className="tempo-rails">
        <i />
      </span>
      <svg viewBox={`0 0 ${2 * WAGON + 106} 88`} aria-hidden="true">
        <TrainWagon squares={2} />
        <g transform={`translate(${WAGON} 0)`}>
          <TrainWagon squares={2} paint={paint} />
        </g>
        <g transform={`translate(${2 * WAGON} 0)`}>
          <TrainEngine />
        </g>
      </svg>
    </div>
  )
}
