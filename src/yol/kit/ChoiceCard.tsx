import { joinClasses } from '@tuvo/ui'
import type { ReactNode } from 'react'
import { IkonOnay, IkonTekrar } from '../../components/ikon'
import { ToyButton } from './ToyButton'
import './choice-card.css'

/** Locked cards lie flat; `next` is the one to touch, `back` lies face down. */
export type CardState = 'idle' | 'next' | 'lit' | 'chosen' | 'correct' | 'retry' | 'locked' | 'back'

interface ChoiceCardProps {
  children?: ReactNode
  state?: CardState
  label?: string
  onClick?: () => void
  /** For a card that can't be touched now but keeps its look. */
  disabled?: boolean
  /** One of a list that scrolls. */
  isListed?: boolean
  testId?: string
}

const marks: Partial<Record<CardState, ReactNode>> = {
  correct: <IkonOnay />,
  retry: <IkonTekrar />,
}

/** A birch card to choose, with a picture, a letter, or both. */
export function ChoiceCard(props: ChoiceCardProps) {
  const { children, state = 'idle', label, onClick, disabled = false, ...toy } = props
  const isLocked = disabled || state === 'locked'
  const mark = marks[state]
  return (
    <ToyButton
      className={joinClasses('choice-card', state !== 'idle' && `is-${state}`)}
      aria-label={label}
      disabled={isLocked}
      aria-pressed={state === 'chosen' || undefined}
      data-state={state}
      onPress={onClick}
      {...toy}
    >
      {children}
      {mark && <span className="g-stone__mark">{mark}</span>}
    </ToyButton>
  )
}
