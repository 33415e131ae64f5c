/**
 * Asks the browser to keep what this site has stored. Safari else deletes it after a week without a
 * visit, others when the device runs short of room.
 */
export function askToKeepStorage(): void {
  const wouldAskTheUser = navigator.userAgent.includes('Firefox/')
  if (!wouldAskTheUser) navigator.storage?.persist?.().catch(() => {})
}
