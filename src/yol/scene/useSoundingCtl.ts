import { useMemo, useRef } from 'react'
import type { GameAudio } from '../../audio'
import type { StepCtl } from '../kit/types'

/**
 * The player's controls, which also remember whether the step plays a tune. A tune cuts off the
 * short sound for an answer.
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
