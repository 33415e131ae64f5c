import { ButtonLink } from '@tuvo/ui'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import './week.css'

interface WeekNoticeProps {
  isProblem?: boolean
  children: ReactNode
}

/** Stands where there is no lesson to show, with the way back. */
export function WeekNotice({ isProblem = false, children }: WeekNoticeProps) {
  const { t } = useTranslation()
  return (
    <main className="rv-page week-notice">
      <p className="rv-notice" role={isProblem ? 'alert' : 'status'}>
        {children}
      </p>
      <ButtonLink href="#yol">{t('yol.toPath')}</ButtonLink>
    </main>
  )
}
