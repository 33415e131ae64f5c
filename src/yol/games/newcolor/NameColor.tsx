import { type CSSProperties, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { IkonSoru } from '../../../components/ikon'
import {
  type CardState,
  ChoiceCard,
  Controls,
  evenNotes,
  GameArea,
  type GameEnv,
  GameStone,
  ListenButton,
  notesToEvents,
  Prompt,
  StoneRow,
  useGamePlayer,
  useMark,
  useModel,
} from '../../kit'
import { asksWhich, colourSet, judgeOldNew, type NewcolorTask, phaseOf, sameColour } from './rules'

const SOUND_SEC = 0.9
const TOUCH_SEC = 0.5
const MARK_MS = 900
const NEXT_MS = 900
const NAMED_MS = 500
const LAST_MS = 450

/** One sound: a colour that the child knows, or a new one? And which? */
export function NameColor({ env, task }: { env: GameEnv; task: NewcolorTask }) {
  const { t } = useTranslation()
  const { level, old, fresh } = task
  const { items = [1], which = true } = level
  const [index, setIndex] = useState(env.isDone ? items.length - 1 : 0)
  const [isNaming, setIsNaming] = useState(env.isDone && which)
  const [isRight, setIsRight] = useState(env.isDone)
  const [wrong, setWrong] = useMark<'old' | 'new' | number>(MARK_MS)
  const player = useGamePlayer(env)
  const soundOf = (degree: number) => notesToEvents(evenNotes([degree]), SOUND_SEC, { share: 0.85 })
  const item = items[index]
  const model = useModel(env, player, () => soundOf(item), {
    playsAsHelp: false,
    glowsAsHelp: index === 0 && !isNaming,
  })
  const isAsking = model.isHeard && !model.isDisabled && !player.isWaiting

  /** Goes on to the next sound. `ringMs` lets a colour that was touched ring out first. */
  const advance = (ringMs = 0) => {
    setIsRight(true)
    if (index === items.length - 1) return player.soon(env.onOk, ringMs + LAST_MS)
    player.soon(() => {
      setIsRight(false)
      setIsNaming(false)
      setIndex(index + 1)
      model.next(soundOf(items[index + 1]))
    }, ringMs + NEXT_MS)
  }
  const answer = (given: 'old' | 'new') => {
    if (!judgeOldNew(item, fresh, given)) {
      setWrong(given)
      env.onNo(t('e4b.newcolor.noOldNew'))
      return model.play()
    }
    if (given === 'new' && asksWhich(fresh, which)) setIsNaming(true)
    else advance()
  }
  const name = (degree: number) => {
    player.touch(degree, { dur: TOUCH_SEC })
    if (sameColour(degree, item)) return advance(NAMED_MS)
    setWrong(degree)
    env.onNo(t('e4b.newcolor.noWhich'))
    player.soon(model.play, NEXT_MS)
  }
  const stateOf = (choice: 'old' | 'new'): CardState => {
    if (wrong === choice) return 'retry'
    return isAsking ? 'idle' : 'locked'
  }
  const prompt = t(isNaming ? 'e4b.newcolor.promptWhich' : 'e4b.newcolor.promptSound')
  const colours = t('e4b.newcolor.fresh', { colours: colourSet(fresh).join(', ') })
  return (
    <GameArea
      kind="newcolor"
      squares={10}
      facts={{
        task: 'sound',
        phase: phaseOf({
          isDone: env.isDone,
          isPlaying: player.isPlaying,
          isAsking,
          isRight,
        }),
        step: isNaming ? 'which' : 'oldnew',
        index,
        total: items.length,
        items: items.join(),
      }}
    >
      <Prompt task={`${colours} ${prompt}`} testId="yol-newcolor-prompt" />
      <p className="newcolor-count" data-testid="yol-newcolor-count">
        {t('e4b.newcolor.count', { n: index + 1, total: items.length })}
      </p>
      {isNaming ? (
        <div className="game-row g-tray newcolor-stones" role="group" aria-label={prompt}>
          {colourSet(fresh).map((degree) => (
            <GameStone
              key={degree}
              degree={degree}
              len={2}
              isLearned
              label={t('e4b.newcolor.whichAria', { n: degree })}
              state={wrong === degree ? 'no' : isRight && sameColour(degree, item) ? 'ok' : 'idle'}
              disabled={!isAsking}
              testId={`yol-newcolor-which-${degree}`}
              onClick={() => name(degree)}
            />
          ))}
        </div>
      ) : (
        <div
          className="choice-cards newcolor-cards"
          role="group"
          aria-label={prompt}
          style={{ '--columns': 2 } as CSSProperties}
        >
          <ChoiceCard
            state={stateOf('old')}
            testId="yol-newcolor-old"
            onClick={() => answer('old')}
          >
            <StoneRow notes={evenNotes(colourSet(old), 2)} />
            {t('e4b.newcolor.old')}
          </ChoiceCard>
          <ChoiceCard
            state={stateOf('new')}
            testId="yol-newcolor-new"
            onClick={() => answer('new')}
          >
            <span className="newcolor-unknown">
              <IkonSoru />
            </span>
            {t('e4b.newcolor.new')}
          </ChoiceCard>
        </div>
      )}
      <Controls>
        <ListenButton model={model} disabled={player.isWaiting} testId="yol-newcolor-hear">
          {t(model.isHeard || index > 0 ? 'e4b.newcolor.again' : 'e4b.newcolor.hear')}
        </ListenButton>
      </Controls>
    </GameArea>
  )
}
