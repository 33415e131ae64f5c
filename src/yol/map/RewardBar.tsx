/*
 * Sums up stars and finished days in two chips above the weeks. The bar decides whether there is
 * anything to show, and the streak chip then turns the days into one of three messages.
 */
import { localDateKey, streakOf } from '@tuvo/lessons'
import { useTranslation } from 'react-i18next'
import { IkonAlev, IkonFiliz, IkonYildiz } from '../../components/ikon'

function Streak({ days }: { days: string[] }) {
  const { t } = useTranslation()
  const streak = streakOf(days, localDateKey(new Date()))
  // Days may exist while the streak has run out; the chip then invites a new start instead of
  // showing a zero.
  if (streak.days === 0)
    return (
      <span className="g-chip">
        <IkonFiliz />
        {t('ek.reward.restart')}
      </span>
    )
  const length = t('ek.reward.streak', { count: streak.days })
  return (
    <span className="g-chip">
      <IkonAlev />
      {streak.activeToday ? length : `${length} · ${t('ek.reward.streakKeep')}`}
    </span>
  )
}

interface RewardBarProps {
  stars: number
  /** The days on which something was finished. */
  days: string[]
}

/** What the child has earned so far; nothing before the first star. */
export function RewardBar({ stars, days }: RewardBarProps) {
  const { t } = useTranslation()
  // Both must be empty: finished days without stars still bring the bar.
  if (stars === 0 && days.length === 0) return null
  return (
    <section className="map-rewards" aria-label={t('ek.reward.mapLabel')}>
      <span className="g-chip">
        <IkonYildiz />
        {t('ek.reward.stars', { count: stars })}
      </span>
      <Streak days={days} />
    </section>
  )
}
