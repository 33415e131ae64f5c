import { Button, joinClasses } from '@tuvo/ui'
import type { ComponentProps } from 'react'
import type { useTwoTap } from '../../platform'

interface TwoTapButtonProps extends Omit<ComponentProps<typeof Button>, 'onClick'> {
  /** Shared by all risky buttons of a screen, so that only one of them asks at a time. */
  twoTap: ReturnType<typeof useTwoTap>
  /** Tells the buttons of a screen apart. */
  tapId: string
  /** Whether it asks for a second tap. */
  isRisky: boolean
  /** Stands on the button until the second tap. */
  question: string
  onConfirm(): void
}

/** Asks for a second tap where something could be lost. Nothing moves away under the finger. */
export function TwoTapButton(props: TwoTapButtonProps) {
  const { twoTap, tapId, isRisky, question, onConfirm, className, children, ...rest } = props
  const isArmed = twoTap.armed === tapId
  return (
    <Button
      {...rest}
      className={joinClasses('two-tap', isArmed && 'is-armed', className)}
      aria-label={isArmed ? question : rest['aria-label']}
      onClick={() => twoTap.tap(tapId, isRisky, onConfirm)}
    >
      {children}
      {isArmed && <span className="two-tap-question">{question}</span>}
    </Button>
  )
}
