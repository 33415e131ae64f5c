import { joinClasses } from '@tuvo/ui'
import type { CSSProperties } from 'react'
import { useTranslation } from 'react-i18next'
import { ZunuMarker } from '../../kit'
import { LedgeFace, type MountainProps } from './ledges'
import { leapsOf, ledgeHeight } from './rules'

/** The mountain, flat: ledges on columns as high as their notes, with the way between them. */
export function ClimbPeak(props: MountainProps) {
  const { t } = useTranslation()
  const { level, here, position, isOnTop, wobble } = props
  const { route, ledges } = level
  const leaps = leapsOf(level)
  const xOf = (index: number) => ((index + 0.5) / route.length) * 100
  const yOf = (index: number) => (1 - ledgeHeight(ledges, route[index]!)) * 100
  return (
    <div
      className="dn-flat climb-peak"
      role="group"
      aria-label={t('e4a.climb.mountain')}
      style={{ '--count': route.length } as CSSProperties}
    >
      <div className="climb-slopes">
        <svg viewBox="0 0 100 100" preserveAspectRatio="none" aria-hidden="true">
          {route.slice(1).map((_, index) => (
            <path
              key={index}
              className={joinClasses(leaps[index + 1] && 'is-leap', index < position && 'is-used')}
              d={`M${xOf(index)} ${yOf(index)}L${xOf(index + 1)} ${yOf(index + 1)}`}
            />
          ))}
        </svg>
        {route.map((degree, index) => (
          <div
            key={index}
            className={joinClasses('climb-ledge', index === position + 1 && 'is-next')}
            style={{ left: `${xOf(index)}%`, top: `${yOf(index)}%` }}
            data-degree={degree}
            data-testid={`yol-climb-ledge-${index}`}
          >
            <LedgeFace {...props} index={index} />
            {index === here && <ZunuMarker wobble={wobble} joy={isOnTop} />}
          </div>
        ))}
      </div>
      <p>{t('e4a.climb.legend')}</p>
    </div>
  )
}
