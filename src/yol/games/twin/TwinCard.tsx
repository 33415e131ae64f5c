import { type LabelShape, Sign } from '@tuvo/ui/drawing/games'
import { IkonAsagi, IkonYukari } from '../../../components/ikon'
import { type CardState, ChoiceCard, GameStone } from '../../kit'

/** A twin has the shape of its twin, until both show their stone. */
export const SHAPES: LabelShape[] = ['circle', 'triangle', 'square', 'diamond']

interface TwinCardProps {
  degree: number
  isHigh: boolean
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
        <Sign name="wave" />
      )}
      <Height />
    </ChoiceCard>
  )
}
