import { useTranslation } from 'react-i18next'
import { cloudClient, useAction } from '../../cloud'
import { useTwoTap } from '../../platform'
import { MessageLine } from './MessageLine'
import { TwoTapButton } from './TwoTapButton'

/** The backend begins the codes of students who came through a Tuvo account with it. */
const TUVO_STUDENT = 'TVO_'

interface ReleaseStudentButtonProps {
  studentId: string
  studentCode: string
  /** The class has one student less. */
  onReleased(): Promise<void>
}

/** Takes a student with a Tuvo account out of the class. Others can't leave theirs. */
export function ReleaseStudentButton(props: ReleaseStudentButtonProps) {
  const { studentId, studentCode, onReleased } = props
  const { t } = useTranslation()
  const { message, busy, run } = useAction()
  const twoTap = useTwoTap()
  if (!studentCode.startsWith(TUVO_STUDENT)) return null

  const release = () =>
    run(async () => {
      if (await cloudClient.releaseStudent(studentId)) await onReleased()
    })

  return (
    <span className="release-student">
      <span className="g-chip">{t('odev.tuvo.badge')}</span>
      <TwoTapButton
        twoTap={twoTap}
        tapId={studentId}
        isRisky
        question={t('odev.tuvo.releaseConfirm')}
        size="small"
        disabled={busy}
        onConfirm={release}
      >
        {t('odev.tuvo.release')}
      </TwoTapButton>
      <MessageLine message={message} />
    </span>
  )
}
