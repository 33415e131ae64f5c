import { joinClasses } from '@tuvo/ui'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { IkonOnay, IkonTekrar } from '../../ikon'
import './answers.css'

export type AnswerState = 'correct' | 'retry' | 'dimmed'

interface AnswerProps {
  /** What the answer means, drawn for children who don't read yet. */
  picture: ReactNode
  text: string
  state?: AnswerState
  disabled?: boolean
  onChoose: () => void
  testId?: string
}

/** An answer as a picture toy; several lie together in a tray with the class "answers". */
export function Answer({ picture, text, state, disabled, onChoose, testId }: AnswerProps) {
  const { t } = useTranslation()
  return (
    <button
      type="button"
      className={joinClasses('answer', state && `is-${state}`)}
      disabled={disabled}
      data-testid={testId}
      onClick={onChoose}
    >
      <svg viewBox="0 0 240 140" preserveAspectRatio="xMidYMax meet" aria-hidden="true">
        {picture}
      </svg>
      <strong>{text}</strong>
      {state === 'correct' && (
        <span className="g-stone__mark">
          <IkonOnay title={t('ek.verdict.ok')} />
        </span>
      )}
      {state === 'retry' && (
        <span className="g-stone__mark">
          <IkonTekrar title={t('ek.verdict.notYet')} />
        </span>
      )}
    </button>
  )
}

/** The back of an answer that can't be chosen yet. */
export function HiddenAnswer() {
  return <span className="answer is-back">?</span>
}
