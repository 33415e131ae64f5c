import { isHomeDegree, nestEdgeKey } from '@tuvo/lessons'
import { joinClasses } from '@tuvo/ui'
import { House } from '@tuvo/ui/drawing/toys'
import { useTranslation } from 'react-i18next'
import { GameStone, ZunuMarker } from '../../kit'
import { type MapProps, useMapStoneLabel, walkedPlanks } from './map'
import { flatPositions } from './rules'

/** The map, flat. */
export function NestMap(props: MapProps) {
  const { t } = useTranslation()
  const { level, path, neighbours, isLocked, isLost, isHome, stateOf, onTap } = props
  const labelOf = useMapStoneLabel(level)
  const places = flatPositions(level)
  const walked = walkedPlanks(path)
  const here = path[path.length - 1]
  return (
    <div className="dn-flat nest-map" role="group" aria-label={t('e4a.nest.map')}>
      <div className="nest-land">
        <svg viewBox="0 0 100 100" preserveAspectRatio="none" aria-hidden="true">
          {level.edges.map(([a, b]) => {
            const key = nestEdgeKey(a, b)
            const from = places[a]!
            const to = places[b]!
            return (
              <path
                key={key}
                className={joinClasses(walked.has(key) && 'is-used')}
                d={`M${from.x} ${from.y}L${to.x} ${to.y}`}
              />
            )
          })}
        </svg>
        {level.stones.map((degree, index) => {
          const isNext = !isLocked && neighbours.includes(index)
          return (
            <div
              key={index}
              className={joinClasses('nest-spot', isNext && 'is-next')}
              style={{ left: `${places[index]!.x}%`, top: `${places[index]!.y}%` }}
            >
              {isHomeDegree(degree) && (
                <svg className="nest-house" viewBox="-32 -54 64 60" aria-hidden="true">
                  <House />
                </svg>
              )}
              <GameStone
                degree={degree}
                state={stateOf(index)}
                label={labelOf(index)}
                disabled={!isNext}
                testId={`yol-nest-stone-${index}`}
                onClick={() => onTap(index)}
              />
              {index === here && <ZunuMarker wobble={isLost} joy={isHome} />}
            </div>
          )
        })}
      </div>
    </div>
  )
}
