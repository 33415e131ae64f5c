import { Sign } from '@tuvo/ui/drawing/games'
import { useTranslation } from 'react-i18next'
import { FASTEST, SLOWEST, type TempoZone } from './rules'

interface SpeedLeverProps {
  bpm: number
  onChange: (bpm: number) => void
  /** Where the knob has to stay. */
  zone?: TempoZone
  disabled: boolean
}

const shareOf = (bpm: number) => (bpm - SLOWEST) / (FASTEST - SLOWEST)

/** A lever in its groove, from slow to fast. */
export function SpeedLever({ bpm, onChange, zone, disabled }: SpeedLeverProps) {
  const { t } = useTranslation()
  return (
    <div className="speed-lever">
      <div className="speed-lever__plate">
        {zone && (
          <span className="speed-lever__groove">
            <i
              data-testid="yol-tempo-zone"
              style={{
                left: `${shareOf(zone.min) * 100}%`,
                right: `${(1 - shareOf(zone.max)) * 100}%`,
              }}
            />
          </span>
        )}
        <input
          type="range"
          min={SLOWEST}
          max={FASTEST}
          step={1}
          value={bpm}
          disabled={disabled}
          aria-label={t('e3b.tempo.lever')}
          aria-valuetext={t('e3b.tempo.bpm', { bpm })}
          data-testid="yol-tempo-lever"
          onChange={(event) => onChange(Number(event.target.value))}
        />
      </div>
      <div className="speed-lever__ends" aria-hidden="true">
        <span>
          <Sign name="speed" value={1} />
          {t('e3b.tempo.leverSlow')}
        </span>
        <span>
          {t('e3b.tempo.leverFast')}
          <Sign name="speed" value={3} />
        </span>
      </div>
    </div>
  )
}
