import { joinClasses, soundStoneClass } from '@tuvo/ui'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { IkonSesAcik } from '../../../components/ikon'
import {
  Controls,
  evenNotes,
  GameArea,
  type GameEnv,
  GameStone,
  ListenButton,
  notesToEvents,
  Prompt,
  ToyButton,
  useGamePlayer,
  useMark,
  useModel,
} from '../../kit'
import { colourSet, hiddenFreshIndex, type NewcolorTask, phaseOf } from './rules'

const NOTE_SEC = 0.5
const MARK_MS = 900
const REVEALED_MS = 1500
const LAST_MS = 750

/** A tune of hidden stones: which of them has the new colour? */
export function HideColor({ env, task: { level, fresh } }: { env: GameEnv; task: NewcolorTask }) {
  const { t } = useTranslation()
  const { tunes = [] } = level
  const [index, setIndex] = useState(env.isDone ? tunes.length - 1 : 0)
  const [isRevealed, setIsRevealed] = useState(env.isDone)
  const [wrong, setWrong] = useMark<number>(MARK_MS)
  const player = useGamePlayer(env)
  const tune = tunes[index] ?? []
  const answer = hiddenFreshIndex(tune, fresh)
  const soundsOf = (degrees: readonly number[]) =>
    notesToEvents(evenNotes(degrees), NOTE_SEC, { share: 0.85 })
  const model = useModel(env, player, () => soundsOf(tune), {
    playsAsHelp: false,
    glowsAsHelp: index === 0,
  })
  const isAsking = model.isHeard && !model.isDisabled && !isRevealed

  const pick = (stone: number) => {
    if (stone !== answer) {
      setWrong(stone)
      env.onNo(t('e4b.newcolor.noHide'))
      return model.play()
    }
    setIsRevealed(true)
    if (index === tunes.length - 1) return player.soon(env.onOk, LAST_MS)
    player.soon(() => {
      setIsRevealed(false)
      setIndex(index + 1)
      model.next(soundsOf(tunes[index + 1]))
    }, REVEALED_MS)
  }
  return (
    <GameArea
      kind="newcolor"
      squares={Math.max(...tunes.map(({ length }) => length)) * 2}
      facts={{
        task: 'hide',
        phase: phaseOf({
          isDone: env.isDone,
          isPlaying: player.isPlaying,
          isAsking,
          isRight: isRevealed,
        }),
        index,
        total: tunes.length,
        answer,
      }}
    >
      <Prompt
        task={t('e4b.newcolor.promptHide', {
          colours: colourSet(fresh).join(` ${t('e4b.newcolor.or')} `),
        })}
        testId="yol-newcolor-prompt"
      />
      <p className="newcolor-count" data-testid="yol-newcolor-count">
        {t('e4b.newcolor.count', { n: index + 1, total: tunes.length })}
      </p>
      <div
        className={joinClasses('game-row g-tray', wrong !== undefined && 'is-shaken')}
        data-testid="yol-newcolor-row"
      >
        {tune.map((degree, stone) => {
          const shared = {
            label: t('e4b.newcolor.stoneAria', { n: stone + 1 }),
            testId: `yol-newcolor-stone-${stone}`,
          }
          if (isRevealed)
            return (
              <GameStone
                {...shared}
                key={stone}
                degree={degree}
                len={2}
                isLearned
                state={stone === answer ? 'ok' : 'idle'}
              />
            )
          return (
            <ToyButton
              key={stone}
              className={joinClasses(
                soundStoneClass('game-stone newcolor-blank'),
                player.isLit(stone) && 'is-lit',
                wrong === stone && 'is-no is-retry',
              )}
              aria-label={shared.label}
              disabled={!isAsking}
              testId={shared.testId}
              onPress={() => pick(stone)}
            >
              <IkonSesAcik />
            </ToyButton>
          )
        })}
      </div>
      <Controls>
        <ListenButton model={model} disabled={isRevealed} testId="yol-newcolor-hear">
          {t(model.isHeard || index > 0 ? 'e4b.newcolor.again' : 'e4b.newcolor.hear')}
        </ListenButton>
      </Controls>
    </GameArea>
  )
}
