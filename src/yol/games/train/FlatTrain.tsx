import { trainLength, WAGON_LENGTHS } from '@tuvo/lessons'
import { joinClasses } from '@tuvo/ui'
import { TrainEngine } from '@tuvo/ui/drawing/games'
import type { CSSProperties } from 'react'
import { useTranslation } from 'react-i18next'
import { ToyButton } from '../../kit'
import type { TrackProps } from './track'
import { WagonPicture } from './WagonPicture'

/** The track, flat: wagons, free places, and the engine in front. */
export function FlatTrain(props: TrackProps) {
  const { t } = useTranslation()
  const { track, wagons, degree, isDriving, rollMs, isLocked, isLit, labelOf, onTakeOff } = props
  const free = track - trainLength([...wagons])
  return (
    <div
      className={joinClasses('dn-flat train-flat', isDriving && 'is-driving')}
      role="group"
      aria-label={t('e4a.train.track')}
      style={{ '--track': track, '--roll': `${rollMs}ms` } as CSSProperties}
    >
      <div className="train-rail">
        {wagons.map((kind, index) => (
          <ToyButton
            key={index}
            className={joinClasses('train-wagon', isLit(index) && 'is-lit')}
            style={{ '--steps': WAGON_LENGTHS[kind] } as CSSProperties}
            aria-label={labelOf(index)}
            disabled={isLocked}
            data-wagon={kind}
            testId={`yol-train-wagon-${index}`}
            onPress={() => onTakeOff(index)}
          >
            <WagonPicture kind={kind} degree={degree} />
          </ToyButton>
        ))}
        {Array.from({ length: free }, (_, index) => (
          <span key={index} className="train-free" />
        ))}
        <span className="train-engine">
          <svg viewBox="0 20 101 66" aria-hidden="true">
            <TrainEngine isDriving={isDriving} />
          </svg>
        </span>
      </div>
    </div>
  )
}
