import { expandLevels } from '@tuvo/lessons'
import { Curtain, Sign } from '@tuvo/ui/drawing/games'
import { type CSSProperties, useState } from 'react'
import { useTranslation } from 'react-i18next'
import {
  type CardState,
  ChoiceCard,
  Controls,
  flows,
  GameArea,
  GameButton,
  type GameEnv,
  GamePicture,
  type GameProps,
  ListenButton,
  Prompt,
  Rounds,
  useGamePlayer,
  useMark,
  useModel,
} from '../../kit'
import { buildHideRound, type HideConfig, type HideRound, hideHint } from './rules'
import './hide.css'

const MIX_SEC = 1.8
const SINGLE_SEC = 0.8
const WRONG_MS = 1350
const LETTERS = ['A', 'B', 'C', 'D']

/** Sounds hide behind a curtain: which one is it, how many are there, which is the lowest? */
export default function HideGame({ env, config }: GameProps<'hide'>) {
  const [rounds] = useState(() =>
    expandLevels(config).map((level, index) => ({
      level,
      hidden: buildHideRound(level, index, config.seed),
    })),
  )
  return (
    <Rounds env={env} flow={flows.analysis} rounds={rounds}>
      {(env, { level, hidden }) => <HideBoard env={env} level={level} hidden={hidden} />}
    </Rounds>
  )
}

interface HideBoardProps {
  env: GameEnv
  level: HideConfig
  hidden: HideRound
}

function HideBoard({ env, level, hidden }: HideBoardProps) {
  const { t } = useTranslation()
  const { task, mix, candidates, options, answer } = hidden
  const [picked, setPicked] = useState(env.isDone ? answer : undefined)
  const [wrong, setWrong] = useMark<number>(WRONG_MS)
  const player = useGamePlayer(env)
  const mixSounds = () => mix.map((d) => ({ d, at: 0, dur: MIX_SEC, tag: 'mix' }))
  const model = useModel(env, player, mixSounds, { cutsIn: true })
  const isRight = env.isDone && picked !== undefined && hideHint(hidden, picked) === undefined

  const judge = (given: number) => {
    setPicked(given)
    const hint = hideHint(hidden, given)
    if (!hint) {
      player.stop()
      return env.onOk()
    }
    setWrong(given)
    env.onNo(t(`e4e.hide.hint.${hint}`))
    model.again()
  }
  const hearOne = (degree: number) => {
    setPicked(degree)
    player.play([{ d: degree, at: 0, dur: SINGLE_SEC, tag: degree }])
  }
  const stateOf = (value: number): CardState => {
    if (isRight && picked === value) return 'correct'
    if (env.isDone) return 'locked'
    if (wrong === value) return 'retry'
    if (player.isLit(value)) return 'lit'
    return picked === value ? 'chosen' : 'idle'
  }
  const goals = { which: 'which', 'how-many': 'howMany', 'low-high': level.find ?? 'low' } as const
  return (
    <GameArea
      kind="hide"
      facts={{ task, answer, mix: mix.join(), picked: picked ?? '', heard: model.isHeard }}
    >
      <Prompt task={t(`e4e.hide.goal.${goals[task]}`)} testId="yol-hide-goal" />
      <GamePicture isLit={player.isLit('mix')}>
        <Curtain />
      </GamePicture>
      {task === 'how-many' && (
        <Cards name={t('e4e.hide.counts')} count={options.length}>
          {options.map((n) => (
            <ChoiceCard
              key={n}
              state={stateOf(n)}
              label={t('e4e.hide.count', { n, count: n })}
              testId={`yol-hide-count-${n}`}
              onClick={() => judge(n)}
            >
              {n}
            </ChoiceCard>
          ))}
        </Cards>
      )}
      {task === 'which' && (
        <Cards name={t('e4e.hide.candidates')} count={candidates.length}>
          {candidates.map((degree, index) => (
            <ChoiceCard
              key={degree}
              state={stateOf(degree)}
              label={t('e4e.hide.candidate', { l: LETTERS[index] })}
              testId={`yol-hide-card-${index}`}
              onClick={() => hearOne(degree)}
            >
              <Sign name="wave" />
              <b>{LETTERS[index]}</b>
            </ChoiceCard>
          ))}
        </Cards>
      )}
      {task === 'low-high' && (
        <Cards name={t('e4e.hide.ladder')} count={candidates.length} isStair>
          {candidates.map((degree, index) => (
            <ChoiceCard
              key={degree}
              state={stateOf(degree)}
              label={t('e4e.hide.rung', { n: index + 1 })}
              testId={`yol-hide-rung-${index}`}
              onClick={() => hearOne(degree)}
            />
          ))}
          <span className="hide-end">{t('e4e.hide.lowEnd')}</span>
          <span className="hide-end">{t('e4e.hide.highEnd')}</span>
        </Cards>
      )}
      <Controls>
        <ListenButton
          model={model}
          isPrimary={picked === undefined || task === 'how-many'}
          testId="yol-hide-mix"
        >
          {t('e4e.hide.mix')}
        </ListenButton>
        {task !== 'how-many' && (
          <GameButton
            isPrimary
            disabled={picked === undefined || env.isDone}
            testId="yol-hide-confirm"
            onClick={() => picked !== undefined && judge(picked)}
          >
            {t(task === 'which' ? 'e4e.hide.inside' : 'e4e.hide.pickIt')}
          </GameButton>
        )}
      </Controls>
    </GameArea>
  )
}

interface CardsProps {
  name: string
  count: number
  /** From low to high, like the sounds. */
  isStair?: boolean
  children: React.ReactNode
}

function Cards({ name, count, isStair, children }: CardsProps) {
  return (
    <div
      className={`choice-cards${isStair ? ' hide-stair' : ''}`}
      role="group"
      aria-label={name}
      style={{ '--columns': count } as CSSProperties}
    >
      {children}
    </div>
  )
}
