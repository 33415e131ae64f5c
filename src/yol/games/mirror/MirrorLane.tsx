import type { ComponentProps } from 'react'
import { useTranslation } from 'react-i18next'
import { BandDot, DegreeBands } from '../../kit'
import type { MirrorAnswer } from './rules'

interface MirrorLaneProps extends Omit<ComponentProps<typeof DegreeBands>, 'degrees'> {
  name: string
  /** From the lowest to the highest. */
  stones: readonly number[]
  /** The stone on which the mirror lies. */
  axis: number
  values: MirrorAnswer
  stateOf: (column: number) => ComponentProps<typeof BandDot>['state']
  dotTestId: string
}

/** A tune on coloured bands, and the mirror that lies on one of them. */
export function MirrorLane(props: MirrorLaneProps) {
  const { name, stones, axis, values, stateOf, dotTestId, ...bands } = props
  const { t } = useTranslation()
  const rowOf = (degree: number) => stones.length - 1 - stones.indexOf(degree)
  return (
    <div className="mirror-lane">
      <b>{name}</b>
      <DegreeBands degrees={[...stones].reverse()} {...bands}>
        <span
          className="mirror-axis"
          style={{ top: `${((rowOf(axis) + 0.5) / stones.length) * 100}%` }}
        >
          <span>{t('e3a.mirror.axis')}</span>
        </span>
        {values.map(
          (degree, column) =>
            degree !== undefined && (
              <BandDot
                key={column}
                degree={degree}
                x={(column + 0.5) / values.length}
                row={rowOf(degree)}
                state={stateOf(column)}
                testId={`${dotTestId}-${column}`}
              />
            ),
        )}
      </DegreeBands>
    </div>
  )
}
