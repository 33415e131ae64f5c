import { ButtonLink } from '@tuvo/ui'
import { Stand } from '@tuvo/ui/drawing/zunu'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { Zunu3D } from '../../components/shell/Zunu3D'
import './week.css'

interface WeekNoticeProps {
  week: number
  isProblem?: boolean
  /** Where a class's step leads back to. */
  backTo?: string
  children: ReactNode
}

/** Stands where there is no lesson to show, with the way back. */
export function WeekNotice({ week, isProblem = false, backTo, children }: WeekNoticeProps) {
  const { t } = useTranslation()
  return (
    <main className="rv-page week-notice">
      <Stand>
        <Zunu3D size={120} mood="thinking" />
      </Stand>
      <h1>{t('yol.week', { n: week })}</h1>
      <p className="rv-notice" role={isProblem ? 'alert' : 'status'}>
        {children}
      </p>
      <ButtonLink href={backTo ?? '#yol'}>{t(backTo ? 'live.run.back' : 'yol.toPath')}</ButtonLink>
    </main>
  )
}
