import { ensureAudioRunning } from '@tuvo/dsp'
import { useEffect, useRef, useState } from 'react'
import { TapToHearNote } from './TapToHearNote'

/** For games that mean nothing without sound: they say so, and wait for the next touch. */
export function useSoundCheck() {
  const [isSilent, setIsSilent] = useState(false)
  const isHere = useRef(true)
  useEffect(() => {
    isHere.current = true
    return () => {
      isHere.current = false
    }
  }, [])
  return {
    /** The last try found no sound. */
    isSilent,
    /** Says so, where a game has no words of its own for it. */
    note: isSilent && <TapToHearNote />,
    async whenSounding(action: () => void) {
      const isRunning = await ensureAudioRunning()
      if (!isHere.current) return
      setIsSilent(!isRunning)
      if (isRunning) action()
    },
  }
}
