import { Button } from '@tuvo/ui'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { IkonGeriAl } from '../../../components/ikon'
import {
  Controls,
  evenNotes,
  flows,
  GameArea,
  type GameEnv,
  type GameProps,
  ListenButton,
  MiniPad,
  notesToEvents,
  Prompt,
  padValue,
  Rounds,
  retryDelayMs,
  StoneRow,
  useGamePlayer,
  useMark,
  useModel,
} from '../../kit'
import { type DuetConfig, judgeDuetAnswer, makeDuetQuestions } from './rules'
import './duet.css'

const NOTE_SEC = 0.65
const SHARE = 0.85
const PAUSE_SEC = 0.5

/** Zunu asks with a few stones, and the child answers: back to home. */
export default function DuetGame({ env, config }: GameProps<'duet'>) {
  const [questions] = useState(() => makeDuetQuestions(config, Math.random))
  return (
    <Rounds env={env} flow={flows.duet} rounds={questions}>
      {(env, question, index) => (
        <DuetRound env={env} config={config} question={question} round={index + 1} />
      )}
    </Rounds>
  )
}

interface DuetRoundProps {
  env: GameEnv
  config: DuetConfig
  question: number[]
  round: number
}

function DuetRound({ env, config, question, round }: DuetRoundProps) {
  const { t } = useTranslation()
  const [answer, setAnswer] = useState<number[]>(() =>
    env.isDone ? [...question.slice(0, -1), config.endOn ?? 1] : [],
  )
  const [isTogether, setIsTogether] = useState(false)
  const [isWrong, setIsWrong] = useMark<true>(retryDelayMs())
  const player = useGamePlayer(env)
  // A sound lights its place in the row; the pads light by what sounds there.
  const soundsOf = (degrees: readonly number[], row: string, from = 0) =>
    notesToEvents(evenNotes(degrees), NOTE_SEC, { from, share: SHARE, tag: (i) => `${row}${i}` })
  const model = useModel(env, player, () => soundsOf(question, 'ask'), {
    onStart: () => setAnswer([]),
    playsAsHelp: !isTogether,
    glowsAsHelp: true,
  })
  const isTurn = model.isHeard && !model.isDisabled && !player.isWaiting
  const phase = env.isDone
    ? 'done'
    : player.isPlaying
      ? isTogether
        ? 'together'
        : 'ask'
      : player.isWaiting
        ? 'between'
        : isTurn
          ? 'answer'
          : 'idle'

  const playTogether = (reply: number[]) => {
    setIsTogether(true)
    const from = question.length * NOTE_SEC + PAUSE_SEC
    player.play([...soundsOf(question, 'ask'), ...soundsOf(reply, 'reply', from)], env.onOk)
  }
  const tap = (degree: number) => {
    if (!player.isPlaying) player.touch(degree)
    if (!isTurn) return
    const reply = [...answer, degree]
    setAnswer(reply)
    const verdict = judgeDuetAnswer(question, reply, config)
    if (verdict === 'ok') return playTogether(reply)
    if (verdict !== 'notHome') return
    setIsWrong(true)
    env.onNo(t('ek.game2a.duet.notHome'))
    model.again()
  }
  const litOf = (degrees: readonly number[], row: string) =>
    degrees.find((_, index) => player.isLit(`${row}${index}`))
  const sounding = litOf(question, 'ask') ?? litOf(answer, 'reply')
  const open = Math.max(0, question.length - answer.length)
  const status = { ask: 'listen', answer: 'yourTurn', together: 'together' } as const
  const longest = question.length + (config.tolerance ?? 0)
  return (
    <GameArea
      kind="duet"
      squares={longest * 2 + 3}
      facts={{ phase, round, question: question.join(), answer: answer.join() }}
    >
      <Prompt testId="yol-duet-status">
        {phase in status && t(`ek.game2a.duet.${status[phase as keyof typeof status]}`)}
      </Prompt>
      <div className="duet-rows">
        <b aria-hidden="true">{t('ek.game2a.duet.qMark')}</b>
        <StoneRow
          on="rail"
          notes={evenNotes(question, 2)}
          stateOf={(i) => (player.isLit(`ask${i}`) ? 'lit' : 'idle')}
          testId="yol-duet-question"
        />
        <b aria-hidden="true">{t('ek.game2a.duet.aMark')}</b>
        <StoneRow
          on="rail"
          notes={evenNotes([...answer, ...Array.from({ length: open }, () => 0)], 2)}
          stateOf={(i) => {
            if (isWrong && i < answer.length) return 'no'
            return player.isLit(`reply${i}`) ? 'lit' : 'idle'
          }}
          testId="yol-duet-answer"
        />
        <Button
          isIcon
          aria-label={t('ek.game2a.duet.clear')}
          aria-disabled={!isTurn || answer.length === 0}
          data-testid="yol-duet-clear"
          onClick={() => isTurn && setAnswer([])}
        >
          <IkonGeriAl />
        </Button>
      </div>
      <p className="duet-rule">{phase === 'answer' && t('ek.game2a.duet.rule', { n: longest })}</p>
      <Controls>
        <ListenButton model={model} disabled={player.isWaiting} testId="yol-duet-replay">
          {t(model.isHeard || player.isPlaying ? 'ek.game2a.duet.again' : 'ek.game.spotPlay')}
        </ListenButton>
      </Controls>
      <MiniPad
        rows={env.rows}
        lit={env.rows.map(padValue).find((value) => value === sounding)}
        onTap={tap}
      />
    </GameArea>
  )
}
