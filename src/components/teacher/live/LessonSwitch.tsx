import { Button } from '@tuvo/ui'
import { useTranslation } from 'react-i18next'
import type { ClassSource, TaughtClass } from '../../../classroom/classes'
import { useLiveTeacher } from '../../../classroom/liveTeacher'
import { cloudClient } from '../../../cloud'
import { hasBroadcastChannel, LocalTransport } from '../../../cloud/live/local'
import { RealtimeTransport } from '../../../cloud/live/realtime'
import type { LiveTransport } from '../../../cloud/live/transport'

/**
 * The way to the students: over the server if the class is there, else between the windows of this
 * device.
 */
function transportFor({ mode }: ClassSource, taught: TaughtClass): LiveTransport {
  return mode === 'cloud'
    ? new RealtimeTransport({ cloud: cloudClient, classId: taught.id, role: 'teacher' })
    : new LocalTransport(taught.joinCode)
}

interface LessonSwitchProps {
  source: ClassSource
  taught: TaughtClass | null
}

/** Begins the live lesson of a class, and ends it. */
export function LessonSwitch({ source, taught }: LessonSwitchProps) {
  const { t } = useTranslation()
  const { transport, start, stop } = useLiveTeacher()
  const canStart = taught !== null && (source.mode === 'cloud' || hasBroadcastChannel())
  const toggle = () => {
    if (transport) stop()
    else if (taught) void start(taught, transportFor(source, taught))
  }
  return (
    <Button isPrimary={!transport} disabled={!transport && !canStart} onClick={toggle}>
      {t(`teacher.live.${transport ? 'stop' : 'start'}`)}
    </Button>
  )
}

/** Why the lesson could not begin, or what did not reach the class. */
export function LessonFailure() {
  const { t } = useTranslation()
  const { errorKey, transport } = useLiveTeacher()
  if (!errorKey) return null
  const isReconnecting = transport !== null && errorKey === 'cloud.error.offline'
  return (
    <p className="rv-notice" role="alert">
      {t(isReconnecting ? 'teacher.live.reconnecting' : errorKey)}
    </p>
  )
}
