import { type CloudClient, type ConsentId, cloudClient } from '../../cloud'
import { appendYolTune, type YolTune } from './tunes'

/** The consent that a tune needs to leave the device. While none is named here, no tune does. */
const TUNE_UPLOAD_CONSENT: ConsentId | undefined = undefined

type TuneUpload = 'skipped' | 'sent' | 'failed'

type TuneReceiver = Pick<CloudClient, 'enabled' | 'getSession' | 'myConsents' | 'sendTune'>

/** Sends a student's tune to the class, if the parents have agreed to it. */
export async function uploadYolTune(
  { week, notes }: YolTune,
  client: TuneReceiver = cloudClient,
  consentId: ConsentId | undefined = TUNE_UPLOAD_CONSENT,
): Promise<TuneUpload> {
  const session = client.enabled ? client.getSession() : null
  if (!consentId || session?.role !== 'student' || !session.student) return 'skipped'
  try {
    const consents = await client.myConsents()
    if (!consents[consentId]?.granted) return 'skipped'
    await client.sendTune(week, notes)
    return 'sent'
  } catch {
    return 'failed'
  }
}

/** Keeps a finished tune on this device. */
export function saveYolTune(week: number, notes: number[], now = new Date()): void {
  const tune = { week, at: now.toISOString(), notes }
  appendYolTune(tune)
  void uploadYolTune(tune)
}
