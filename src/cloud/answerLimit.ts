/** How long to wait for an answer. When a connection is dead, browsers would wait for minutes. */
const ANSWER_MS = 15_000

/** Ends a request that takes too long, also if its answer gets stuck halfway. */
export function answerLimit(): AbortSignal {
  const limit = new AbortController()
  setTimeout(() => limit.abort(), ANSWER_MS)
  return limit.signal
}
