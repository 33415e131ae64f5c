import { joinClasses, stoneColorVar } from '@tuvo/ui'
import { useTranslation } from 'react-i18next'
import { ChoiceCard } from './ChoiceCard'
import { type TunePoolItem, tuneItemLabel, tuneSourceLabel } from './tunePool'
import './tune-card.css'

interface TuneDot {
  d: number
  isBridge?: boolean
  isLit?: boolean
}

/** A tune as a row of small squares in its stones' colours. */
export function TuneDots({ notes }: { notes: readonly TuneDot[] }) {
  return (
    <span className="tune-dots" aria-hidden="true">
      {notes.map(({ d, isBridge, isLit }, index) => (
        <i
          key={index}
          className={joinClasses(isBridge && 'is-bridge', isLit && 'is-lit')}
          style={{ background: stoneColorVar(d) }}
        />
      ))}
    </span>
  )
}

interface TuneCardProps {
  item: TunePoolItem
  /** Whose it is, where a game has words of its own for that. */
  source?: string
  /** Its place among the chosen ones, from 1; 0 while it isn't chosen. */
  place?: number
  /** Where only one can be chosen, and needs no number. */
  isChosen?: boolean
  disabled?: boolean
  onPick: () => void
  testId: string
}

/** A tune to choose: its name, whose it is, and its colours. */
export function TuneCard(props: TuneCardProps) {
  const { t } = useTranslation()
  const { item, place = 0, isChosen = place > 0, disabled, onPick, testId } = props
  const { source = tuneSourceLabel(t, item) } = props
  return (
    <ChoiceCard
      state={isChosen ? 'chosen' : 'idle'}
      disabled={disabled}
      isListed
      onClick={onPick}
      testId={testId}
    >
      <span className="tune-name">{tuneItemLabel(t, item)}</span>
      <small className="tune-source" data-source={item.source}>
        {source}
      </small>
      <TuneDots notes={item.notes.map((d) => ({ d }))} />
      {place > 0 && <b className="tune-place">{place}</b>}
    </ChoiceCard>
  )
}
