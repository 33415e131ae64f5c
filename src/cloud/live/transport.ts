import type { ActivityDraft, LiveActivity, LiveMessage } from '@tuvo/lessons'

export type LiveHandler = (message: LiveMessage) => void

/** Carries the messages of one class's lesson between the teacher and the students. */
export interface LiveTransport {
  readonly kind: 'realtime' | 'local'
  /** From now on the handler gets every message that arrives. */
  start(handler: LiveHandler): Promise<void>
  /** Answers with the activity as the class gets it. */
  publishActivity(draft: ActivityDraft): Promise<LiveActivity>
  send(message: LiveMessage): Promise<void>
  stop(): void
  /** Only where nobody else can tell a student which activities are open. */
  resend?(activity: LiveActivity): void
}
