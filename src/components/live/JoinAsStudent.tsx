import { Button } from '@tuvo/ui'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useLiveStudent } from '../../classroom/liveStudent'
import { cloudClient, type StudentBinding } from '../../cloud'
import { RealtimeTransport } from '../../cloud/live/realtime'
import { Zunu3D } from '../shell/Zunu3D'

/** The class of the child now: it may have been added to another one since the last visit. */
async function currentClassOf(student: StudentBinding): Promise<StudentBinding> {
  await cloudClient.refreshStudentClass().catch(() => {})
  return cloudClient.getSession()?.student ?? student
}

/** One touch for a signed-in child. */
export function JoinAsStudent({ student }: { student: StudentBinding }) {
  const { t } = useTranslation()
  const { join, errorKey } = useLiveStudent()
  const [isJoining, setIsJoining] = useState(false)

  async function connect() {
    setIsJoining(true)
    const { classId, studentCode, className } = await currentClassOf(student)
    const options = { cloud: cloudClient, classId, role: 'student', studentCode } as const
    await join(new RealtimeTransport(options), studentCode, className)
    setIsJoining(false)
  }

  return (
    <div className="lesson-welcome">
      <Zunu3D size={120} mood="waving" />
      <p className="g-bubble">
        {t('live.join.cloudAs', { className: student.className, code: student.studentCode })}
      </p>
      <Button isPrimary size="large" disabled={isJoining} onClick={connect}>
        {t('live.join.connect')}
      </Button>
      <p role="alert">{errorKey && t(errorKey)}</p>
    </div>
  )
}
