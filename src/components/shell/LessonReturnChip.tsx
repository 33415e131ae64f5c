import { buttonClass } from '@tuvo/ui'
import { useTranslation } from 'react-i18next'
import { lessonReturnFromHash, stepHash } from '../../address'
import { useHash } from '../../platform'
import { IkonGeri } from '../ikon'

/** The way back to the lesson step that opened this screen, if one did. */
export function LessonReturnChip() {
  const { t } = useTranslation()
  const from = lessonReturnFromHash(useHash())
  if (!from) return null
  return (
    <a
      className={buttonClass({ size: 'small' }, 'rv-yol-return')}
      href={stepHash(from.week, from.step)}
      data-testid="yol-return-chip"
    >
      <IkonGeri /> {t('yol.backToLesson', { week: from.week, step: from.step + 1 })}
    </a>
  )
}
