import { toDegreeNote, totalLength } from '@tuvo/lessons'
import { type CSSProperties, useState } from 'react'
import { useTranslation } from 'react-i18next'
import {
  ChoiceCard,
  Controls,
  GameArea,
  type GameProps,
  ListenButton,
  Prompt,
  retryDelayMs,
  useMark,
  useModel,
} from '../../kit'
import { EchoRows } from './EchoRows'
import { EchoSign } from './EchoSign'
import { entrySquare, type Register } from './rules'
import { useCanon } from './useCanon'

/** Which voice came later, or how much later did it come? */
export function HearEcho({ env, play, config }: GameProps<'canon'>) {
  const { t } = useTranslation()
  const { ask, offset = 1, other = offset, follower = 'low' } = config
  const notes = play.map(toDegreeNote)
  const { player, soundsAt } = useCanon(env, notes, follower)
  const [wrong, setWrong] = useMark<Register | number>(retryDelayMs())
  const [isShown, setIsShown] = useState(false)
  const model = useModel(env, player, () => soundsAt(offset), {
    playsAsHelp: false,
    glowsAsHelp: true,
  })
  const isLate = ask === 'late'
  const right = isLate ? offset : follower
  const answers = isLate
    ? [...new Set([offset, other])].sort((a, b) => a - b)
    : (['high', 'low'] as const)

  const answer = (given: Register | number) => {
    if (!model.isHeard) return env.onNo(t('e3c.canon.hearFirst'))
    // An answer cancels the repetition that is about to begin.
    if (player.isWaiting) player.stop()
    if (given === right) return env.onOk()
    setWrong(given)
    // After a wrong answer the echo can be seen, too.
    setIsShown(true)
    env.onNo(t(isLate ? 'e3c.canon.hintLate' : 'e3c.canon.hintSecond'))
    model.again()
  }
  const late = entrySquare(notes, offset)
  const hasEcho = env.isDone || isShown
  return (
    <GameArea
      kind="canon"
      isTall
      squares={totalLength(notes) + late}
      facts={{
        task: 'hear',
        playing: player.isPlaying,
        heard: model.isHeard || player.isPlaying ? offset : '',
        done: env.isDone,
        written: '',
      }}
    >
      <Prompt>{!model.isHeard && t('e3c.canon.hearFirst')}</Prompt>
      <EchoRows
        notes={notes}
        follower={follower}
        player={player}
        shift={hasEcho ? late : undefined}
      />
      <div
        className="choice-cards canon-answers"
        style={{ '--columns': answers.length } as CSSProperties}
      >
        {answers.map((given) => (
          <ChoiceCard
            key={given}
            state={env.isDone && given === right ? 'correct' : given === wrong ? 'retry' : 'idle'}
            disabled={player.isPlaying || env.isDone}
            testId={`yol-canon-answer-${given}`}
            onClick={() => answer(given)}
          >
            {typeof given === 'number' ? (
              <>
                <EchoSign late={given} />
                {t('e3c.canon.late', { n: given, count: given })}
              </>
            ) : (
              <>
                <EchoSign late={0} row={given} />
                {t(`e3c.canon.${given}`)}
              </>
            )}
          </ChoiceCard>
        ))}
      </div>
      <Controls>
        <ListenButton model={model} testId="yol-canon-play">
          {t('e3c.canon.playCanon')}
        </ListenButton>
      </Controls>
    </GameArea>
  )
}
