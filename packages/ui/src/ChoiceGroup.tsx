import type { ReactNode } from 'react'
import { Button } from './Button'
import { joinClasses } from './joinClasses'

export interface Choice<Value extends string> {
  value: Value
  label: ReactNode
  testId?: string
  disabled?: boolean
}

interface ChoiceGroupProps<Value extends string> {
  choices: readonly Choice<Value>[]
  value: Value
  onChoose: (value: Value) => void
  /** The group's name, or the id of the element that shows it. */
  label?: string
  labelledBy?: string
  size?: 'small' | 'large'
  /** In a row, below each other, or close together like tabs. */
  layout?: 'row' | 'list' | 'close'
  disabled?: boolean
  className?: string
}

/** A few blocks of which the chosen one is pushed in. */
export function ChoiceGroup<Value extends string>({
  choices,
  value,
  onChoose,
  label,
  labelledBy,
  size,
  layout = 'row',
  disabled,
  className,
}: ChoiceGroupProps<Value>) {
  return (
    <div
      role="group"
      aria-label={label}
      aria-labelledby={labelledBy}
      className={joinClasses('g-choices', layout !== 'row' && `g-choices--${layout}`, className)}
    >
      {choices.map((choice) => (
        <Button
          key={choice.value}
          size={size}
          aria-pressed={choice.value === value}
          disabled={disabled || choice.disabled}
          data-testid={choice.testId}
          onClick={() => onChoose(choice.value)}
        >
          {choice.label}
        </Button>
      ))}
    </div>
  )
}
