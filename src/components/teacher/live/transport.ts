import { cloudClient } from '../../../cloud'
import { LocalTransport } from '../../../cloud/live/local'
import { RealtimeTransport } from '../../../cloud/live/realtime'
import type { LiveTransport } from '../../../cloud/live/transport'
import type { ClassSource, TaughtClass } from '../../../store/classes'

/** The way to the students: where the class lives, there is its lesson. */
export function teacherTransportFor({ mode }: ClassSource, taught: TaughtClass): LiveTransport {
  return mode === 'cloud'
    ? new RealtimeTransport({ cloud: cloudClient, classId: taught.id, role: 'teacher' })
    : new LocalTransport(taught.joinCode)
}
