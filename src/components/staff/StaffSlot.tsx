import { lazy, Suspense } from 'react'
import { useTranslation } from 'react-i18next'

const StaffCard = lazy(() => import('./StaffCard'))

function StaffLoading() {
  const { t } = useTranslation()
  return (
    <p className="rv-notice" role="status" data-testid="staff-loading">
      {t('staff.loading')}
    </p>
  )
}

/** The open piece on the staff, loaded on first use. */
export function StaffSlot() {
  return (
    <Suspense fallback={<StaffLoading />}>
      <StaffCard />
    </Suspense>
  )
}
