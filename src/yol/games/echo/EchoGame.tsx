import { joinClasses } from '@tuvo/ui'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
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
  StoneRow,
  useEchoes,
  useGamePlayer,
  useModel,
} from '../../kit'
import { buildEchoSequence, echoRoundSequence, judgeEchoTap } from './rules'

const NOTE_SEC = 0.65
const SOUNDING_SHARE = 0.85

/** Zunu plays, the child repeats, and every round has one stone more. */
export default function EchoGame({ env, config }: GameProps<'echo'>) {
  const [sequence] = useState(() => buildEchoSequence(config, Math.random))
  const rounds = Array.from({ length: config.rounds }, (_, round) =>
    echoRoundSequence(sequence, config, round),
  )
  return (
    <Rounds env={env} flow={flows.echo} rounds={rounds}>
      {(env, target, index) => <EchoRound env={env} target={target} round={index + 1} />}
    </Rounds>
  )
}

interface EchoRoundProps {
  env: GameEnv
  target: number[]
  round: number
}

function EchoRound({ env, target, round }: EchoRoundProps) {
  const { t } = useTranslation()
  const [position, setPosition] = useState(0)
  const player = useGamePlayer(env)
  const echoes = useEchoes()
  // Each sound carries its stone: the pad of the same colour lights up.
  const sounds = () =>
    notesToEvents(evenNotes(target), NOTE_SEC, { share: SOUNDING_SHARE, tag: (i) => target[i] })
  const model = useModel(env, player, sounds, {
    onStart: () => setPosition(0),
    glowsAsHelp: true,
  })

  const isTurn = model.isHeard && !model.isDisabled && !player.isWaiting
  const phase = player.isPlaying
    ? 'listen'
    : env.isDone
      ? 'done'
      : player.isWaiting
        ? 'between'
        : isTurn
          ? 'play'
          : 'idle'
  const statusKeys = { listen: 'ek.game.echoListen', play: 'ek.game.echoYourTurn' } as const
  const statusKey = phase === 'listen' || phase === 'play' ? statusKeys[phase] : undefined
  const isRevealed = env.help >= 3 && isTurn

  const tap = (degree: number) => {
    if (!player.isPlaying) player.touch(degree)
    if (!isTurn) return
    const verdict = judgeEchoTap(target, position, degree)
    if (verdict === 'wrong' && echoes.isEcho(degree)) return
    if (verdict === 'wrong') {
      setPosition(0)
      env.onNo(t('ek.game.echoNo'))
      return model.again()
    }
    echoes.answered(degree)
    setPosition(position + 1)
    if (verdict === 'done') env.onOk()
  }

  return (
    <GameArea
      kind="echo"
      squares={target.length * 2}
      facts={{ phase, round, pos: position, seq: target.join(',') }}
    >
      <Prompt testId="yol-echo-status">{statusKey && t(statusKey)}</Prompt>
      {isRevealed ? (
        <StoneRow
          notes={evenNotes(target, 2)}
          stateOf={(i) => (i === position ? 'sel' : 'idle')}
          testId="yol-echo-reveal"
        />
      ) : (
        <span className="g-pegs" aria-hidden="true">
          {target.map((_, i) => (
            <i key={i} className={joinClasses(i < position && 'is-done')} />
          ))}
        </span>
      )}
      <Controls>
        <ListenButton model={model} disabled={player.isWaiting} testId="yol-echo-replay">
          {t(model.isHeard || player.isPlaying ? 'ek.game.echoAgain' : 'ek.game.spotPlay')}
        </ListenButton>
      </Controls>
      <MiniPad
        again="each"
        rows={env.rows}
        lit={env.rows.map(padValue).find(player.isLit)}
        glow={isRevealed ? target[position] : undefined}
        strong={env.help >= 3}
        onTap={tap}
      />
    </GameArea>
  )
}
