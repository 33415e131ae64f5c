import type { ArrowKind } from '@tuvo/lessons'
import { joinClasses } from '@tuvo/ui'
import { Sign } from '@tuvo/ui/drawing/games'
import { useTranslation } from 'react-i18next'
import { IkonOnay } from '../../../components/ikon'
import {
  Controls,
  type GameEnv,
  type GamePlayer,
  ListenButton,
  type Model,
  tuneEvents,
  tuneStepSec,
  useModel,
} from '../../kit'

interface ArrowCardProps {
  arrow: ArrowKind
  state?: 'idle' | 'next' | 'done'
  /** Where nothing around the card names it. */
  label?: string
  testId?: string
}

/** A card with an arrow that lies in a row. */
export function ArrowCard({ arrow, state = 'idle', label, testId }: ArrowCardProps) {
  return (
    <span
      className={joinClasses('arrow-card', state !== 'idle' && `is-${state}`)}
      {...(label && { role: 'img', 'aria-label': label })}
      data-arrow={arrow}
      data-testid={testId}
    >
      <Sign name="arrow" value={arrow} />
      {state === 'done' && (
        <span className="g-stone__mark">
          <IkonOnay />
        </span>
      )}
    </span>
  )
}

/** The tune whose arrows are asked for: it must be heard first. */
export function useHearTune(env: GameEnv, player: GamePlayer, tune: readonly number[]) {
  const model = useModel(env, player, () => tuneEvents(tune, tuneStepSec(env.stepSec)), {
    playsAsHelp: false,
    glowsAsHelp: true,
  })
  return { ...model, glows: model.glows && !model.isHeard }
}

export function HearTune({ model }: { model: Model }) {
  const { t } = useTranslation()
  return (
    <Controls>
      <ListenButton model={model} testId="yol-arrows-hear">
        {t(model.isHeard ? 'e4a.arrows.hearAgain' : 'e4a.arrows.hear')}
      </ListenButton>
    </Controls>
  )
}
