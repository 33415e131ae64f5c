import type { ActivityDraft, LiveActivity, LiveMessage } from '@tuvo/lessons'

export type LiveHandler = (message: LiveMessage) => void
export type ConnectionListener = (isConnected: boolean) => void

/** Carries the messages of one class's lesson between the teacher and the students. */
export interface LiveTransport {
  readonly kind: 'realtime' | 'local'
  /**
   * Begins to pass every message that arrives to the handler. With a server, the listener learns
   * when the connection is lost, when it is back and everything missed has been delivered, and now
   * and then that all is well.
   */
  start(handler: LiveHandler, tellConnection?: ConnectionListener): Promise<void>
  /** Answers with the activity as the class gets it. */
  publishActivity(draft: ActivityDraft): Promise<LiveActivity>
  send(message: LiveMessage): Promise<void>
  stop(): void
  /**
   * Sends an open activity again to a student who has come later. Only without a server, which
   * would do it by itself.
   */
  resend?(activity: LiveActivity): void
}
