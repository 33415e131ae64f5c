import { joinClasses } from '@tuvo/ui'
import type { CSSProperties, ReactNode } from 'react'
import { ToyButton } from './ToyButton'
import './slot-place.css'

interface SlotPlaceProps {
  label: string
  onClick: () => void
  /** What lies here; nothing: an open place that shows a question mark. */
  children?: ReactNode
  /** In grid squares. */
  len?: number
  state?: 'idle' | 'next' | 'retry' | 'ok'
  disabled?: boolean
  testId?: string
}

/** A dashed place in a row that waits for a stone or a card. */
export function SlotPlace(props: SlotPlaceProps) {
  const { label, onClick, children, len = 2, state = 'idle', disabled = false, testId } = props
  return (
    <ToyButton
      className={joinClasses('slot-place', state !== 'idle' && `is-${state}`)}
      style={{ '--len': len } as CSSProperties}
      aria-label={label}
      disabled={disabled}
      data-state={state}
      testId={testId}
      onPress={onClick}
    >
      {children ?? <span aria-hidden="true">?</span>}
    </ToyButton>
  )
}
