import { useTranslation } from 'react-i18next'
import { useLatePart } from '../../platform'

const staffCard = { load: () => import('./StaffCard') }

/** The open piece on the staff, loaded on first use. */
export function StaffSlot() {
  const { t } = useTranslation()
  const { Part: StaffCard, hasFailed } = useLatePart(staffCard)
  if (StaffCard) return <StaffCard />
  if (hasFailed)
    return (
      <p className="rv-notice rv-notice--retry" role="alert" data-testid="staff-error">
        {t('staff.error')}
      </p>
    )
  return (
    <p className="rv-notice" role="status" data-testid="staff-loading">
      {t('staff.loading')}
    </p>
  )
}
