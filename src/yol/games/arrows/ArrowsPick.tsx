import { tuneArrows } from '@tuvo/lessons'
import { Sign } from '@tuvo/ui/drawing/games'
import { type CSSProperties, useState } from 'react'
import { useTranslation } from 'react-i18next'
import {
  type CardState,
  ChoiceCard,
  GameArea,
  type GameEnv,
  Prompt,
  tuneEvents,
  tuneStepSec,
  useGamePlayer,
} from '../../kit'
import { HearTune, useHearTune } from './ArrowCard'
import { firstDifferentArrow, type PickLevel, pickOptions } from './rules'

/** The child hears a tune and finds its row of arrows. */
export function ArrowsPick({ env, level }: { env: GameEnv; level: PickLevel }) {
  const { t } = useTranslation()
  const { tune, degrees } = level
  const arrows = tuneArrows(tune, degrees)
  const [rows] = useState(() => pickOptions(level))
  const isRight = (row: number) => firstDifferentArrow(rows[row], arrows) < 0
  const [picked, setPicked] = useState<readonly number[]>(() =>
    env.isDone ? [...rows.keys()].filter(isRight) : [],
  )
  const player = useGamePlayer(env)
  const model = useHearTune(env, player, tune)
  const isLocked = picked.some(isRight) || env.isDone

  const pick = (row: number) => {
    setPicked([...picked, row])
    if (isRight(row)) return player.play(tuneEvents(tune, tuneStepSec(env.stepSec)), env.onOk)
    env.onNo(t('e4a.arrows.pick.no', { n: firstDifferentArrow(rows[row], arrows) + 1 }))
  }
  const stateOf = (row: number): CardState => {
    if (picked.includes(row)) return isRight(row) ? 'correct' : 'retry'
    return model.isHeard ? 'idle' : 'locked'
  }
  return (
    <GameArea
      kind="arrows"
      facts={{ mode: 'pick', heard: model.isHeard, answer: [...rows.keys()].find(isRight) }}
    >
      <Prompt
        task={t('e4a.arrows.pick.goal')}
        said={t('e4a.arrows.pick.said')}
        testId="yol-arrows-goal"
      >
        {model.isHeard ? undefined : t('e4a.arrows.hearFirst')}
      </Prompt>
      <div
        className="choice-cards arrow-options"
        role="group"
        aria-label={t('e4a.arrows.options')}
        style={{ '--arrows': arrows.length } as CSSProperties}
      >
        {rows.map((row, index) => (
          <ChoiceCard
            key={index}
            state={stateOf(index)}
            disabled={isLocked || picked.includes(index)}
            label={`${t('e4a.arrows.option', { n: index + 1 })}: ${row
              .map((arrow) => t(`e4a.arrows.name.${arrow}`))
              .join(', ')}`}
            testId={`yol-arrows-row-${index}`}
            onClick={() => pick(index)}
          >
            {row.map((arrow, place) => (
              <Sign key={place} name="arrow" value={arrow} />
            ))}
          </ChoiceCard>
        ))}
      </div>
      <HearTune model={model} />
    </GameArea>
  )
}
