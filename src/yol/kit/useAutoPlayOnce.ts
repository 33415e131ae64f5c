import { ensureAudioRunning } from '@tuvo/dsp'
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { onAudioRunning } from '../../audio'
import { laterWhenSeen } from '../../platform'

/**
 * Plays a model by itself, once, after the delay. Answers true while the browser allows no sound
 * before the first touch.
 */
export function useAutoPlayOnce(
  delayMs: number | undefined,
  isDisabled: boolean,
  play: () => void,
): boolean {
  const [needsTap, setNeedsTap] = useState(false)
  const hasPlayed = useRef(false)
  const playOnce = useEffectEvent(() => {
    if (hasPlayed.current) return
    hasPlayed.current = true
    setNeedsTap(false)
    play()
  })

  useEffect(() => {
    if (delayMs === undefined || isDisabled || hasPlayed.current) return
    let isWanted = true
    const giveUp = laterWhenSeen(async () => {
      const isRunning = await ensureAudioRunning()
      if (!isWanted) return
      if (isRunning) playOnce()
      else setNeedsTap(true)
    }, delayMs)
    return () => {
      isWanted = false
      giveUp()
    }
  }, [delayMs, isDisabled])

  const isWaiting = needsTap && !isDisabled
  useEffect(() => (isWaiting ? onAudioRunning(() => playOnce()) : undefined), [isWaiting])
  return isWaiting
}
