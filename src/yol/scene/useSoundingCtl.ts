import { useMemo, useRef } from 'react'
import type { GameAudio } from '../../audio'
import type { StepCtl } from '../kit/types'

/**
 * The way back to the player, which also remembers whether the step itself sounds. What it plays takes
 * the place of a cue that still does.
 */
export function useSoundingCtl(ctl: StepCtl, cues: GameAudio) {
  const sounding = useRef(false)
  return useMemo(
    () => ({
      ctl: {
        ...ctl,
        playing(isOn: boolean) {
          sounding.current = isOn
          if (isOn) cues.stop()
          ctl.playing(isOn)
        },
      },
      isSounding: () => sounding.current,
    }),
    [ctl, cues],
  )
}
