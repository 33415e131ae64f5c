import type { CSSProperties } from 'react'
import { ZunuMarker } from '../../kit'
import type { HouseProps } from './house'

/** The lift in its shaft, flat, beside the buttons of the floors. */
export function FlatShaft({ floors, lift, moveMs, isSolved, shakes }: HouseProps) {
  const style = { '--at': floors.indexOf(lift), '--move': `${moveMs}ms` } as CSSProperties
  return (
    <div className="lift-flat-shaft" aria-hidden="true">
      <div className="lift-car" style={style} data-testid="yol-elevator-car">
        <ZunuMarker key={shakes} wobble={shakes > 0} joy={isSolved} testId="yol-elevator-zunu" />
      </div>
    </div>
  )
}
