import { ButtonLink, joinClasses } from '@tuvo/ui'
import { useTranslation } from 'react-i18next'
import type { LiveRun } from '../../../classroom/liveStudent'
import type { TextKey } from '../../../i18n'
import { IkonOgretmen, IkonOnay, IkonUyari } from '../../ikon'

interface LiveRunNoticeProps {
  sent: LiveRun['sent']
  /** The text to show until the result is sent. */
  runningKey: TextKey
}

/** Says that a game was sent by the teacher, and what became of the result. */
export function LiveRunNotice({ sent, runningKey }: LiveRunNoticeProps) {
  const { t } = useTranslation()
  const hasFailed = sent === 'failed'
  const isSent = sent === 'sent'
  const isOver = sent !== 'idle'
  const Icon = hasFailed ? IkonUyari : isSent ? IkonOnay : IkonOgretmen
  return (
    <div
      className={joinClasses(
        'rv-notice live-run',
        isSent && 'rv-notice--ok',
        hasFailed && 'rv-notice--retry',
      )}
      role={hasFailed ? 'alert' : 'status'}
    >
      <Icon />
      <p>{t(isSent || hasFailed ? `live.run.${sent}` : runningKey)}</p>
      <ButtonLink
        isPrimary={isOver}
        size={isOver ? undefined : 'small'}
        href="#ders"
        data-testid="live-back"
      >
        {t('live.run.back')}
      </ButtonLink>
    </div>
  )
}
