import { joinClasses } from '@tuvo/ui'
import { type ReactNode, useEffect, useEffectEvent, useRef } from 'react'
import { ACTS_ON_PRESS, answerTouch, capturePointer, isPressKey } from '../../../platform'
import '../../kit/press-pad.css'

interface HoldPadProps {
  children: ReactNode
  isHeld: boolean
  disabled: boolean
  onDown: () => void
  /** Always follows, whatever takes the finger away. */
  onUp: () => void
  testId: string
}

/** A big pad that sounds as long as a finger, or a key, holds it down. */
export function HoldPad({ children, isHeld, disabled, onDown, onUp, testId }: HoldPadProps) {
  const finger = useRef<number>(undefined)
  const release = useEffectEvent(() => {
    finger.current = undefined
    if (isHeld) onUp()
  })
  const releaseFinger = (pointerId: number) => {
    if (finger.current === pointerId) release()
  }
  useEffect(() => {
    const letGo = () => release()
    window.addEventListener('blur', letGo)
    document.addEventListener('visibilitychange', letGo)
    return () => {
      window.removeEventListener('blur', letGo)
      document.removeEventListener('visibilitychange', letGo)
    }
  }, [])
  return (
    <button
      type="button"
      className={joinClasses('press-pad hold-pad', isHeld && 'is-pressed')}
      aria-pressed={isHeld}
      aria-disabled={disabled}
      data-testid={testId}
      {...{ [ACTS_ON_PRESS]: '' }}
      onContextMenu={(event) => event.preventDefault()}
      onPointerDown={(event) => {
        if (disabled || isHeld || !event.isPrimary || event.button !== 0) return
        finger.current = event.pointerId
        capturePointer(event)
        answerTouch(event, onDown)
      }}
      onPointerUp={(event) => answerTouch(event, () => releaseFinger(event.pointerId))}
      onPointerCancel={(event) => releaseFinger(event.pointerId)}
      onLostPointerCapture={(event) => releaseFinger(event.pointerId)}
      onKeyDown={(event) => {
        if (!isPressKey(event)) return
        event.preventDefault()
        if (!event.repeat && !isHeld && !disabled) onDown()
      }}
      onKeyUp={(event) => {
        if (!isPressKey(event)) return
        event.preventDefault()
        release()
      }}
      onBlur={release}
    >
      {children}
    </button>
  )
}
