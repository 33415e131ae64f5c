import { Audience } from '@tuvo/ui/drawing/games'
import type { CSSProperties } from 'react'
import { useTranslation } from 'react-i18next'
import type { ApplauseGoal } from './rules'

interface HallProps {
  goals: ApplauseGoal[]
  /** From 0 to 1. */
  meter: number
  best: number
  goal: number
}

const LISTENERS = 12
const percent = (share: number) => Math.round(share * 100)

/** The audience, what it would like to hear, and how loud it claps. */
export function ApplauseHall({ goals, meter, best, goal }: HallProps) {
  const { t } = useTranslation()
  const value = t('e4f.applause.meterValue', { pct: percent(meter) })
  return (
    <div className="applause-hall">
      <div className="applause-audience">
        <Audience total={LISTENERS} lit={Math.round(meter * LISTENERS)} />
      </div>
      <div className="applause-card">
        <p className="applause-goal" data-testid="yol-applause-goals">
          <strong>{t('e4f.applause.goalsTitle')}</strong>{' '}
          {goals.map((each) => t(`e4f.applause.goals.${each}`)).join(' ')}
        </p>
        <div
          className="applause-meter"
          role="meter"
          aria-label={t('e4f.applause.meter')}
          aria-valuemin={0}
          aria-valuemax={100}
          aria-valuenow={percent(meter)}
          style={{ '--full': meter, '--goal': goal } as CSSProperties}
          data-testid="yol-applause-meter"
        >
          <span>
            <i />
          </span>
          <b />
        </div>
        <p className="applause-value">
          {value}
          {best > 0 && ` · ${t('e4f.applause.best', { pct: percent(best) })}`}
        </p>
      </div>
    </div>
  )
}
