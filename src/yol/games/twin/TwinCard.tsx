import { type LabelShape, Sign } from '@tuvo/ui/drawing/games'
import { IkonAsagi, IkonSoru, IkonYukari } from '../../../components/ikon'
import { type CardState, ChoiceCard, GameStone } from '../../kit'

/** The shapes that tell cards apart until they show their stones. */
export const SHAPES: LabelShape[] = ['circle', 'triangle', 'square', 'diamond', 'star']

interface TwinCardProps {
  degree: number
  isHigh: boolean
  /** Nothing: the sound that is asked about. */
  shape?: LabelShape
  isRevealed: boolean
  state: CardState
  label: string
  testId: string
  onClick: () => void
}

export function TwinCard(props: TwinCardProps) {
  const { degree, isHigh, shape, isRevealed, state, label, testId, onClick } = props
  const Height = isHigh ? IkonYukari : IkonAsagi
  return (
    <ChoiceCard state={state} label={label} testId={testId} onClick={onClick}>
      {isRevealed ? (
        <GameStone degree={degree} len={2} />
      ) : shape ? (
        <Sign name="label" value={shape} />
      ) : (
        <IkonSoru />
      )}
      <Height />
    </ChoiceCard>
  )
}
