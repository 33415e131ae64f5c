import { useEffect, useRef, useState } from 'react'
import { primeNarration, useSoundPlayer } from '../../audio'
import { useYolProgress } from '../../store/yolProgress'
import { playIntroArpeggio } from './introArpeggio'
import { playOpeningNarration, probeOpeningNarration } from './openingNarration'

const CHEER_MS = 2400
const INTRO_MS = 1900
const NARRATION_MAX_MS = 5000

interface Sequence {
  isStarted: boolean
  hasNarration: boolean
  timer?: number
  stopNarration?: () => void
}

/** The way from the start button to the path: a short tune, Zunu's greeting, then the first week. */
export function useOpening(startHash: string) {
  const autoRead = useYolProgress((state) => state.autoRead)
  const player = useSoundPlayer()
  const [mood, setMood] = useState('cheer')
  const { current: sequence } = useRef<Sequence>({ isStarted: false, hasNarration: false })

  useEffect(() => {
    const moodTimer = window.setTimeout(() => setMood('happy'), CHEER_MS)
    void probeOpeningNarration().then((isThere) => {
      sequence.hasNarration = isThere
    })
    return () => {
      window.clearTimeout(moodTimer)
      window.clearTimeout(sequence.timer)
      sequence.stopNarration?.()
    }
  }, [sequence])

  const goToStart = () => {
    window.clearTimeout(sequence.timer)
    window.location.hash = startHash
  }

  const greet = () => {
    if (!sequence.hasNarration || document.hidden) return goToStart()
    setMood('talking')
    sequence.timer = window.setTimeout(goToStart, NARRATION_MAX_MS)
    sequence.stopNarration = playOpeningNarration(goToStart)
  }

  /** A second tap skips the rest. */
  const start = () => {
    if (sequence.isStarted) return goToStart()
    sequence.isStarted = true
    void primeNarration()
    if (!autoRead) return goToStart()
    setMood('playing')
    playIntroArpeggio(player)
    sequence.timer = window.setTimeout(greet, INTRO_MS)
  }

  return { mood, start }
}
