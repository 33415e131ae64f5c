import { Button } from '@tuvo/ui'
import { useTranslation } from 'react-i18next'
import { cloudClient } from '../../../cloud'
import { hasBroadcastChannel, LocalTransport } from '../../../cloud/live/local'
import { RealtimeTransport } from '../../../cloud/live/realtime'
import type { LiveTransport } from '../../../cloud/live/transport'
import type { ClassSource, TaughtClass } from '../../../store/classes'
import { useLiveTeacher } from '../../../store/liveTeacher'

/** The way to the students: where the class lives, there is its lesson. */
function transportFor({ mode }: ClassSource, taught: TaughtClass): LiveTransport {
  return mode === 'cloud'
    ? new RealtimeTransport({ cloud: cloudClient, classId: taught.id, role: 'teacher' })
    : new LocalTransport(taught.joinCode)
}

interface StartLessonProps {
  source: ClassSource
  taught: TaughtClass | null
}

/** Begins the live lesson of a class. */
export function StartLesson({ source, taught }: StartLessonProps) {
  const { t } = useTranslation()
  const start = useLiveTeacher((state) => state.start)
  const isPossible = source.mode === 'cloud' || hasBroadcastChannel()
  return (
    <Button
      isPrimary
      disabled={!taught || !isPossible}
      onClick={() => taught && start(taught, transportFor(source, taught))}
    >
      {t('teacher.live.start')}
    </Button>
  )
}

/** Why the lesson could not begin, or what did not reach the class. */
export function LessonFailure() {
  const { t } = useTranslation()
  const errorKey = useLiveTeacher((state) => state.errorKey)
  if (!errorKey) return null
  return (
    <p className="rv-notice" role="alert">
      {t(errorKey)}
    </p>
  )
}
