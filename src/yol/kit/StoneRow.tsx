import type { DegreeNote } from '@tuvo/lessons'
import { joinClasses } from '@tuvo/ui'
import { useTranslation } from 'react-i18next'
import { GameStone, type GameStoneState } from './GameStone'
import './game-row.css'

interface StoneRowProps {
  notes: readonly DegreeNote[]
  /** To read: on a rail. To touch: in a tray. */
  on?: 'rail' | 'tray'
  /** What screen readers call the row. */
  name?: string
  stateOf?: (index: number) => GameStoneState
  labelOf?: (index: number) => string
  /** Makes the stones buttons. */
  onPick?: (index: number) => void
  disabled?: boolean
  testId?: string
}

/** "3. taş uzun": how a stone is called when the game has no better name. */
export function useStoneLabel() {
  const { t } = useTranslation()
  return (index: number, { d, len }: DegreeNote) => {
    const kind = d === 0 ? t('ek.game.rest') : len > 2 ? t('ek.game.long') : ''
    return `${t('ek.game.stone', { n: index + 1 })} ${kind}`.trim()
  }
}

/** Stones side by side, each as wide as its note is long. */
export function StoneRow(props: StoneRowProps) {
  const { notes, on, name, stateOf, labelOf, onPick, disabled, testId } = props
  const stoneLabel = useStoneLabel()
  return (
    <div
      className={joinClasses('game-row', on && `g-${on}`)}
      role="group"
      aria-label={name}
      data-testid={testId}
    >
      {notes.map((note, index) => (
        <GameStone
          key={index}
          degree={note.d}
          len={note.len}
          state={stateOf?.(index)}
          label={labelOf?.(index) ?? stoneLabel(index, note)}
          disabled={disabled}
          testId={testId && `${testId}-${index}`}
          onClick={onPick && (() => onPick(index))}
        />
      ))}
    </div>
  )
}
