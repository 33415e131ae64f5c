import { Button, joinClasses } from '@tuvo/ui'
import type { ReactNode } from 'react'
import { isUnmeant, type TouchMeaning } from './doubleTap'

interface GameButtonProps {
  children: ReactNode
  onClick: () => void
  icon?: ReactNode
  /** The one honey button: what to touch next. */
  isPrimary?: boolean
  /** The help for a child who hesitates. */
  glows?: boolean
  disabled?: boolean
  /** What a second touch right after the first means. */
  again?: TouchMeaning
  testId?: string
  label?: string
}

/** A button of a game. It keeps the keyboard's place while it is locked. */
export function GameButton(props: GameButtonProps) {
  const {
    children,
    onClick,
    icon,
    isPrimary = false,
    glows,
    disabled = false,
    again,
    testId,
    label,
  } = props
  return (
    <Button
      isPrimary={isPrimary && !disabled}
      className={joinClasses('game-btn', glows && !disabled && 'rv-yol-glow')}
      aria-disabled={disabled}
      aria-label={label}
      data-testid={testId}
      onClick={(event) => {
        if (!isUnmeant(event, again) && !disabled) onClick()
      }}
    >
      {icon}
      <span>{children}</span>
    </Button>
  )
}
