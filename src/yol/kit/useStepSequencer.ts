import { useEffect, useRef, useState } from 'react'
import type { Loop } from '../../audio'
import type { GameEnv } from './types'
import { useStable } from './useStable'

/**
 * Plays steps round and round until it is stopped, or the page is hidden. It asks for each step as
 * late as possible, so that changes are heard at once.
 */
export function useStepSequencer({ audio, system, ctl }: GameEnv, loop: Omit<Loop, 'onStop'>) {
  const [isRunning, setIsRunning] = useState(false)
  const [step, setStep] = useState<number>()
  const latest = useRef(loop)
  latest.current = loop

  const settle = useStable(() => {
    setIsRunning(false)
    setStep(undefined)
    ctl.playing(false)
  })
  const start = () => {
    ctl.silenceReader()
    audio.loop(system, {
      steps: loop.steps,
      stepSec: () => latest.current.stepSec(),
      soundsAt: (at, pass) => latest.current.soundsAt(at, pass),
      onStep(at, pass, heardMs) {
        setStep(at)
        latest.current.onStep?.(at, pass, heardMs)
      },
      onPass: (pass) => latest.current.onPass?.(pass),
      onStop: settle,
    })
    setIsRunning(true)
    ctl.playing(true)
  }
  const isOn = useRef(false)
  isOn.current = isRunning
  useEffect(
    () => () => {
      if (isOn.current) audio.stop()
    },
    [audio],
  )
  return {
    start,
    stop: () => audio.stop(),
    isRunning,
    /** The step that sounds now. */
    step,
  }
}
