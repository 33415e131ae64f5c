import type { ComponentProps, MouseEvent } from 'react'
import { usePress } from '../../platform'
import { isUnmeant, type TouchMeaning } from './doubleTap'

interface ToyButtonProps extends Omit<ComponentProps<'button'>, 'type' | 'onClick'> {
  onPress?: () => void
  /** Locked for now; the keyboard keeps its place. */
  disabled?: boolean
  /** What a second touch right after the first means. */
  again?: TouchMeaning
  /** One of a list that scrolls: it waits until the finger has left it. */
  isListed?: boolean
  testId?: string
}

/** Whatever a child touches in a game: it acts as the finger comes down, and once on a double tap. */
export function ToyButton(props: ToyButtonProps) {
  const { onPress, disabled = false, again, isListed, testId, ...button } = props
  const act = (touch?: MouseEvent) => {
    if (!isUnmeant(touch, again) && !disabled) onPress?.()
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
