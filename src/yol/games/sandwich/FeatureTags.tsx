import type { DegreeNote } from '@tuvo/lessons'
import { Stroke } from '@tuvo/ui/drawing/games'
import { useTranslation } from 'react-i18next'
import { type FeatureValue, featureValues } from './rules'

/** Notes as they would look on a sheet: high or low, many or few, long or short, up or down. */
const MARKS: Record<FeatureValue, string> = {
  'height.high': 'M9 4h2M18 4h2M27 4h2',
  'height.low': 'M9 16h2M18 16h2M27 16h2',
  'speed.fast': 'M4 10h.1M10 10h.1M16 10h.1M22 10h.1M28 10h.1M34 10h.1',
  'speed.slow': 'M7 10h2M29 10h2',
  'length.long': 'M4 10h11M23 10h11',
  'length.short': 'M9 10h.1M19 10h.1M29 10h.1',
  'dir.up': 'M5 16h3M13 12h3M21 8h3M29 4h3',
  'dir.down': 'M5 4h3M13 8h3M21 12h3M29 16h3',
}

/** How a tune sounds, as four signs, with their words where there is room. */
export function FeatureTags({ notes }: { notes: DegreeNote[] }) {
  const { t } = useTranslation()
  return (
    <span className="feature-tags">
      {featureValues(notes).map((feature) => {
        const [name, value] = feature.split('.')
        const text = t(`e4e.sandwich.f.${feature}`)
        return (
          <span key={feature} title={text} data-feature={name} data-value={value}>
            <svg viewBox="0 0 38 20" aria-hidden="true">
              <Stroke d={MARKS[feature]} width={4.4} />
            </svg>
            <b>{text}</b>
          </span>
        )
      })}
    </span>
  )
}
