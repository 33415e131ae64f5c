import type { ComponentProps, MouseEvent } from 'react'
import { usePress } from '../../platform'
import { isUnmeant } from './doubleTap'

interface ToyButtonProps extends Omit<ComponentProps<'button'>, 'type' | 'onClick'> {
  onPress?: () => void
  /** Locked for now; the keyboard keeps its place. */
  disabled?: boolean
  /** Touched again it does something else: what it did is not undone by a double tap. */
  isOnce?: boolean
  /** One of a list that scrolls: it waits until the finger has left it. */
  isListed?: boolean
  testId?: string
}

/** Whatever a child touches in a game: it acts as the finger comes down. */
export function ToyButton(props: ToyButtonProps) {
  const { onPress, disabled = false, isListed, testId, ...rest } = props
  const { isOnce = rest['aria-pressed'] !== undefined, ...button } = rest
  const act = (touch?: MouseEvent) => {
    if (!disabled && !isUnmeant(touch, isOnce)) onPress?.()
  }
  const press = usePress(act)
  return (
    <button
      type="button"
      aria-disabled={disabled}
      data-testid={testId}
      {...button}
      {...(isListed ? { onClick: act } : press)}
    />
  )
}
