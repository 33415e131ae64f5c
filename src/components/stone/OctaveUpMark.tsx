import { joinClasses } from '@tuvo/ui'
import { useTranslation } from 'react-i18next'

/** The word "up" inside a stone of the upper octave. */
export function OctaveUpMark({ className = 'rv-yol-oct' }: { className?: string }) {
  const { t } = useTranslation()
  return (
    <span className={joinClasses(className, 'g-stone__ust')} aria-hidden="true">
      {t('tas.ust')}
    </span>
  )
}
