import { useMemo, useRef } from 'react'
import type { StepCtl } from '../kit/types'

/** The way back to the player, which also remembers whether the step itself sounds. */
export function useSoundingCtl(ctl: StepCtl) {
  const sounding = useRef(false)
  return useMemo(
    () => ({
      ctl: {
        ...ctl,
        playing(isOn: boolean) {
          sounding.current = isOn
          ctl.playing(isOn)
        },
      },
      isSounding: () => sounding.current,
    }),
    [ctl],
  )
}
