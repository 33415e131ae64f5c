import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { type CardState, GameArea, GameButton, Prompt, useMark, useOneShot } from '../../kit'
import { type TwinRoundProps, useTwinSound } from './round'
import { twinOptions } from './rules'
import { SHAPES, TwinCard } from './TwinCard'

const WRONG_MS = 900
const SOLVED_MS = 900
const DEGREES = [1, 3, 5]

/** One sound of Zunu's, and three others: the child picks its twin. */
export function TwinWhich({ env, level, seed }: TwinRoundProps) {
  const { t } = useTranslation()
  const { degrees = DEGREES, dir = 'up' } = level
  const { asks = degrees.slice(0, 1) } = level
  const [round, setRound] = useState(env.isDone ? asks.length - 1 : 0)
  const [heard, setHeard] = useState<readonly string[]>([])
  const [isSolved, setIsSolved] = useState(env.isDone)
  const [wrong, setWrong] = useMark<number>(WRONG_MS)
  const { player, hear, isSilent } = useTwinSound(env)
  const ask = asks[round] ?? 1
  const options = twinOptions(ask, degrees, seed + round)
  const isLocked = env.isDone || isSolved
  const goOn = () => {
    if (round === asks.length - 1) return env.onOk()
    setRound(round + 1)
    setHeard([])
    setIsSolved(false)
  }
  useOneShot(isSolved && !env.isDone ? SOLVED_MS : undefined, goOn, round)

  const listen = (card: string, degree: number, isHigh: boolean) => {
    if (!isLocked) hear(degree, isHigh, card, () => setHeard((cards) => [...cards, card]))
  }
  const pick = (degree: number) => {
    if (degree === ask) return setIsSolved(true)
    setWrong(degree)
    env.onNo(t('e4c.twin.no.which'))
  }
  const hasQuestion = heard.includes('ask')
  const optionState = (degree: number): CardState => {
    if (isSolved && degree === ask) return 'correct'
    if (wrong === degree) return 'retry'
    if (player.isLit(`option${degree}`)) return 'lit'
    return isLocked ? 'locked' : 'idle'
  }
  return (
    <GameArea
      kind="twin"
      squares={8}
      facts={{
        task: 'which',
        ask,
        options: options.join(),
        answer: options.indexOf(ask),
        round,
        dir,
        heard: options.map((degree) => Number(heard.includes(`option${degree}`))).join(),
      }}
    >
      <Prompt
        task={t(hasQuestion ? 'e4c.twin.whichPrompt' : 'e4c.twin.whichHear')}
        said={hasQuestion ? undefined : t('e4c.twin.saidHear')}
        testId="yol-twin-status"
      >
        {isSilent ? t('e4c.noAudio') : undefined}
      </Prompt>
      <div className="twin-which" data-testid="yol-twin-which">
        <section className="twin-ask">
          <TwinCard
            degree={ask}
            isHigh={dir === 'down'}
            isRevealed={isSolved}
            state={player.isLit('ask') ? 'lit' : hasQuestion ? 'idle' : 'next'}
            label={t('e4c.twin.question')}
            testId="yol-twin-question"
            onClick={() => listen('ask', ask, dir === 'down')}
          />
          <b>{t(dir === 'up' ? 'e4c.twin.dirUp' : 'e4c.twin.dirDown')}</b>
        </section>
        {options.map((degree, index) => (
          <section key={degree} data-testid={`yol-twin-option-${index}`}>
            <TwinCard
              degree={degree}
              isHigh={dir === 'up'}
              shape={SHAPES[index]}
              isRevealed={isSolved && degree === ask}
              state={optionState(degree)}
              label={t('e4c.twin.listen', { n: index + 1 })}
              testId={`yol-twin-listen-${index}`}
              onClick={() => listen(`option${degree}`, degree, dir === 'up')}
            />
            <GameButton
              disabled={isLocked || !hasQuestion || !heard.includes(`option${degree}`)}
              testId={`yol-twin-pick-${index}`}
              onClick={() => pick(degree)}
            >
              {t('e4c.twin.pick')}
            </GameButton>
          </section>
        ))}
      </div>
    </GameArea>
  )
}
