import { Button } from '@tuvo/ui'
import { useTranslation } from 'react-i18next'
import type { ClassSource, TaughtStudent } from '../../../classroom/classes'
import { IkonOnay } from '../../ikon'
import { ReleaseStudentButton } from '../../shell/ReleaseStudentButton'
import { ConsentDetails } from './ConsentDetails'

interface StudentRowProps {
  source: ClassSource
  student: TaughtStudent
  isPicked: boolean
  onPick(): void
  /** The code that the parent of this student can use. */
  parentCode: string | undefined
  onParentCode(): void
  busy: boolean
  reload(): Promise<void>
}

export function StudentRow(props: StudentRowProps) {
  const { source, student, isPicked, onPick, parentCode, onParentCode, busy, reload } = props
  const { t } = useTranslation()
  const { id, studentCode, hasParent, consents } = student
  return (
    <tr>
      <td>
        <label className="desk-pick">
          <input
            type="checkbox"
            checked={isPicked}
            onChange={onPick}
            aria-label={t('cloud.teacher.selectStudent', { code: studentCode })}
          />
          <b>{studentCode}</b>
        </label>
      </td>
      <td>
        {hasParent && (
          <span className="g-chip is-ok">
            <IkonOnay />
            {t('cloud.teacher.hasParent')}
          </span>
        )}
        {source.mode === 'cloud' && (
          <ReleaseStudentButton studentId={id} studentCode={studentCode} onReleased={reload} />
        )}
      </td>
      <td>
        <ConsentDetails consents={consents} hasParent={hasParent} />
      </td>
      <td>
        {parentCode && (
          <span className="g-hint">{t('cloud.teacher.parentCodeShown', { code: parentCode })}</span>
        )}
        <Button
          size="small"
          disabled={busy || !source.canParentLink}
          title={source.canParentLink ? undefined : t('teacher.classes.parentNeedsServer')}
          onClick={onParentCode}
        >
          {t('cloud.teacher.parentCode')}
        </Button>
      </td>
    </tr>
  )
}
