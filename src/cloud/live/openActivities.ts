import type { ActivityDraft, LiveActivity } from '@tuvo/lessons'
import { isCloudError } from '../error'
import type { CloudClient } from '../operations'

/** Then the teacher hears that her class has got nothing. */
const MOST_TRIES = 5
const AGAIN_MS = 2000

interface TaughtClass {
  cloud: Pick<CloudClient, 'sendActivity' | 'listOpenActivities'>
  classId: string
}

/** Whoever gets no answer doesn't know whether the backend has done what was asked. */
const isUnanswered = (failure: unknown) =>
  isCloudError(failure, 'offline') || isCloudError(failure, 'server')

/** What a class has open, and the way to send it more: each once, though answers get lost. */
export class OpenActivities {
  private readonly taught: TaughtClass
  private readonly ids = new Set<string>()
  /** What was sent last, until there is an answer. What follows waits for it, and so stays the newest. */
  private underWay: { text: string; sent: Promise<LiveActivity> } | undefined
  /** What seems lost, though it may still arrive, and what was open before it. */
  private lost: { text: string; before: ReadonlySet<string> } | undefined

  constructor(taught: TaughtClass) {
    this.taught = taught
  }

  list(): string[] {
    return [...this.ids]
  }

  add(id: string): void {
    if (this.ids.has(id)) return
    this.ids.add(id)
    // It has arrived after all. Whoever sends it once more means it.
    this.lost = undefined
  }

  remove(id: string): void {
    this.ids.delete(id)
  }

  clear(): void {
    this.ids.clear()
  }

  /** Tries again for as long as the lesson goes on. */
  send(draft: ActivityDraft, isOn: () => boolean): Promise<LiveActivity> {
    const { underWay } = this
    const text = JSON.stringify(draft)
    // Who grows impatient presses again.
    if (underWay?.text === text) return underWay.sent
    const turn = underWay?.sent.catch(() => {}) ?? Promise.resolve()
    const sent = turn.then(() => this.sendOnce(draft, text, isOn))
    this.underWay = { text, sent }
    const forget = () => {
      if (this.underWay?.sent === sent) this.underWay = undefined
    }
    sent.then(forget, forget)
    return sent
  }

  private async sendOnce(
    draft: ActivityDraft,
    text: string,
    isOn: () => boolean,
  ): Promise<LiveActivity> {
    const { cloud, classId } = this.taught
    const isAgain = this.lost?.text === text
    const before = (isAgain && this.lost?.before) || new Set(this.ids)
    this.lost = undefined
    for (let tries = 1; ; tries += 1) {
      try {
        const [newest] = isAgain || tries > 1 ? await cloud.listOpenActivities(classId) : []
        const hasArrived = newest?.kind === draft.kind && !before.has(newest.id)
        const sent = hasArrived ? newest : await cloud.sendActivity(classId, draft)
        this.add(sent.id)
        return sent
      } catch (failure) {
        if (!isUnanswered(failure)) throw failure
        if (tries === MOST_TRIES) {
          if (this.ids.size === before.size) this.lost = { text, before }
          throw failure
        }
        await new Promise((resolve) => setTimeout(resolve, AGAIN_MS))
        if (!isOn()) throw failure
      }
    }
  }
}
