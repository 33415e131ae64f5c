import { useState } from 'react'
import { wasCutShort } from '../../audio'

/** What is said when a tune could not be heard: once more, then without sound. */
export type HearingNote = 'retry' | 'skipped'

/**
 * Tells whether a tune was heard. On a silent device the second try counts, so that the child can
 * go on.
 */
export function useHearing() {
  const [note, setNote] = useState<HearingNote>()
  return {
    note,
    /** Whether a tune that has ended counts. */
    counts(wasHeard: boolean): boolean {
      if (wasCutShort(wasHeard)) return false
      const next = wasHeard ? undefined : note ? 'skipped' : 'retry'
      setNote(next)
      return next !== 'retry'
    },
  }
}
