import type { ActivityDraft, LiveActivity, LiveMessage } from '@tuvo/lessons'

export type LiveHandler = (message: LiveMessage) => void
export type ConnectionListener = (isConnected: boolean) => void

/** Carries the messages of one class's lesson between the teacher and the students. */
export interface LiveTransport {
  readonly kind: 'realtime' | 'local'
  /**
   * From now on the handler gets every message that arrives. Where a server carries them, the
   * listener hears when the connection is lost, when everything missed has been told, and now and
   * then that all is well.
   */
  start(handler: LiveHandler, tellConnection?: ConnectionListener): Promise<void>
  /** Answers with the activity as the class gets it. */
  publishActivity(draft: ActivityDraft): Promise<LiveActivity>
  send(message: LiveMessage): Promise<void>
  stop(): void
  /** Only where nobody else can tell a student which activities are open. */
  resend?(activity: LiveActivity): void
}
