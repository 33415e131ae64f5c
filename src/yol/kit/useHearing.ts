import { useState } from 'react'
import { wasCutShort } from '../../audio'

/** What is said when a tune could not be heard: once more, then without sound. */
export type HearingNote = 'retry' | 'skipped'

/** Nobody is held up by a device that stays silent: the second try counts as heard. */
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
