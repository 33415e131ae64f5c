import { joinClasses } from '@tuvo/ui'
import type { MouseEvent, ReactNode } from 'react'
import { usePress } from '../../platform'
import { isUnmeant } from './doubleTap'
import { usePlayKeys } from './usePlayKeys'
import './press-pad.css'

interface PressPadProps {
  /** What stands on it, where that isn't its sign with its label. */
  children?: ReactNode
  sign?: ReactNode
  /** Acts as the finger comes down. */
  onPress: () => void
  label?: string
  isPressed?: boolean
  /** The next thing to touch. */
  glows?: boolean
  disabled?: boolean
  /** A key that plays it from anywhere, for pads that are struck in turn. */
  playKey?: 'ArrowLeft' | 'ArrowRight'
  testId?: string
}

/** One big round pad for clapping, tapping and drumming in time. */
export function PressPad(props: PressPadProps) {
  const { children, sign, onPress, label, isPressed, glows, disabled = false } = props
  const { playKey, testId } = props
  const play = (touch?: MouseEvent) => {
    if (!isUnmeant(touch, 'each') && !disabled) onPress()
  }
  const press = usePress(play)
  usePlayKeys((key) => {
    if (key !== playKey) return false
    play()
    return true
  })
  return (
    <button
      type="button"
      className={joinClasses('press-pad', isPressed && 'is-pressed', glows && 'is-next')}
      aria-label={label}
      aria-disabled={disabled}
      aria-keyshortcuts={playKey}
      data-testid={testId}
      {...press}
    >
      {children ?? (
        <>
          {sign}
          <b>{label}</b>
        </>
      )}
    </button>
  )
}
