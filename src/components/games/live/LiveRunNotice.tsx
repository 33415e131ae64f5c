import { ButtonLink, joinClasses } from '@tuvo/ui'
import { useTranslation } from 'react-i18next'
import type { TextKey } from '../../../i18n'
import { IkonOgretmen, IkonOnay, IkonUyari } from '../../ikon'
import type { RunState } from './useRunState'

interface LiveRunNoticeProps {
  run: RunState
  /** The text to show until the result is sent, or the lesson moves on. */
  runningKey: TextKey
}

/** Says that a game was sent by the teacher, and what became of the result. */
export function LiveRunNotice({ run, runningKey }: LiveRunNoticeProps) {
  const { t } = useTranslation()
  const { sent, isClosed, isOver } = run
  const hasFailed = sent === 'failed'
  const isSent = sent === 'sent'
  const textKey = isSent || hasFailed ? (`live.run.${sent}` as const) : runningKey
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
      <p>{t(isClosed ? 'live.run.closed' : textKey)}</p>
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
