import { useCallback, useEffect, useEffectEvent, useMemo, useState } from 'react'
import {
  followNarration,
  type NarrationState,
  silenceNarration,
  toggleNarration,
  UNKNOWN_NARRATION,
} from './narration'

export interface StepAudio {
  status: 'none' | NarrationState['status']
  playing: boolean
  /** Loading, about to play by itself, or playing. */
  narrating: boolean
  /** It was played to its end. */
  heard: boolean
  /** Plays from the beginning, or pauses. */
  toggle(): void
  stop(): void
}

/** The narration file of a lesson step, played through the element that all steps share. */
export function useStepAudio(url: string | null, autoPlay: boolean): StepAudio {
  const [narration, setNarration] = useState({ ...UNKNOWN_NARRATION, url })
  if (narration.url !== url) setNarration({ ...UNKNOWN_NARRATION, url })

  const report = useCallback(
    (change: Partial<NarrationState>) =>
      setNarration((last) => (last.url === url ? { ...last, ...change } : last)),
    [url],
  )
  const wantsAutoPlay = useEffectEvent(() => autoPlay)
  useEffect(
    () => (url === null ? undefined : followNarration(url, () => wantsAutoPlay(), report)),
    [url, report],
  )

  return useMemo(() => {
    const { status, playing, settled, heard } = narration
    return {
      status: url === null ? 'none' : status,
      playing,
      narrating: url !== null && (!settled || playing),
      heard,
      toggle: () => toggleNarration(report),
      stop: silenceNarration,
    }
  }, [url, narration, report])
}
