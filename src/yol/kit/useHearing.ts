import { useState } from 'react'
import { canBeHeard } from '../../audio'

/** What is said when a tune could not be heard: once more, then without sound. */
export type HearingNote = 'retry' | 'skipped'

/** Nobody is held up by a device that stays silent: the second try counts as heard. */
export function useHearing() {
  const [note, setNote] = useState<HearingNote>()
  return {
    note,
    /** Whether a tune that has ended counts. */
    counts(wasHeard: boolean): boolean {
      // Zunu read, or the page was left: the tune was cut short, and the device isn't silent.
      if (!wasHeard && canBeHeard()) return false
      const next = wasHeard ? undefined : note ? 'skipped' : 'retry'
      setNote(next)
      return next !== 'retry'
    },
  }
}
