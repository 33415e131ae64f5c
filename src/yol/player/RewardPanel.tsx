import type { RewardResult } from '@tuvo/lessons'
import { FlameToy, MedalToy, StarToy } from '@tuvo/ui/drawing/toys'
import type { ComponentType, ReactNode } from 'react'
import { useTranslation } from 'react-i18next'

interface PrizeProps {
  toy: ComponentType
  /** Off for a prize that the child has earned before. */
  isEarned?: boolean
  children: ReactNode
}

function Prize({ toy: Toy, isEarned = true, children }: PrizeProps) {
  return (
    <li className="reward" data-earned={isEarned}>
      <svg viewBox="-44 -78 88 92" aria-hidden="true">
        <Toy />
      </svg>
      <span>{children}</span>
    </li>
  )
}

interface RewardPanelProps {
  reward: RewardResult
  /** Whether it was earned with homework. */
  homework: boolean
}

/** What was just earned, standing on a shelf. */
export function RewardPanel({ reward, homework }: RewardPanelProps) {
  const { t } = useTranslation()
  const { starsEarned, streak, newBadges } = reward
  const earnedText = homework ? 'ek.reward.earnedHomework' : 'ek.reward.earned'
  return (
    <ul className="reward-shelf" role="status">
      <Prize toy={StarToy} isEarned={starsEarned > 0}>
        {t(starsEarned > 0 ? earnedText : 'ek.reward.alreadyHad')}
      </Prize>
      {streak.days > 0 && (
        <Prize toy={FlameToy}>{t('ek.reward.streak', { count: streak.days })}</Prize>
      )}
      {newBadges.map((badge) => (
        <Prize key={badge} toy={MedalToy}>
          <small>{t('ek.reward.newBadge')}</small>
          {t(`ek.reward.badge.${badge}`)}
        </Prize>
      ))}
    </ul>
  )
}
