import { useEffect, useEffectEvent, useMemo, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { rowForDegree } from '../../kit/stones'
import type { GameEnv } from '../../kit/types'
import { useAutoPlayOnce } from '../../kit/useAutoPlayOnce'
import { useGamePlayer } from '../../kit/useGamePlayer'
import { retryDelayMs } from '../../kit/verdict'
import { buildEchoSequence, type EchoConfig, echoRoundSequence, judgeEchoTap } from './rules'

const NOTE_SEC = 0.65
const SOUNDING_SHARE = 0.85
const NEXT_ROUND_MS = 900

export type EchoPhase = 'idle' | 'listen' | 'play' | 'between' | 'done'

/** Zunu plays, the child repeats, and every round has one stone more. */
export function useEchoGame(env: GameEnv, config: EchoConfig) {
  const { t } = useTranslation()
  const { ctl, audio, rows, system, help, isDone } = env
  const [sequence] = useState(() => buildEchoSequence(config, Math.random))
  const [round, setRound] = useState(0)
  const [position, setPosition] = useState(0)
  const [phase, setPhase] = useState<EchoPhase>('idle')
  const [litIndex, setLitIndex] = useState<number>()
  const { play, timers } = useGamePlayer(env)
  const target = useMemo(
    () => echoRoundSequence(sequence, config, round),
    [sequence, config, round],
  )

  const playRound = (stones = target) => {
    const events = stones.map((d, i) => ({ d, at: i * NOTE_SEC, dur: NOTE_SEC * SOUNDING_SHARE }))
    if (!events.some(({ d }) => rowForDegree(rows, d))) return
    setPhase('listen')
    setPosition(0)
    play(events, {
      onStep: (index) => {
        setLitIndex(index)
        // Dark between two notes, or the same stone twice looks like one long note.
        timers.later(
          () => setLitIndex((now) => (now === index ? undefined : now)),
          NOTE_SEC * SOUNDING_SHARE * 1000,
        )
      },
      onEnd: () => {
        setLitIndex(undefined)
        setPhase('play')
      },
    })
  }

  const winRound = () => {
    setPosition(target.length)
    if (round >= config.rounds - 1) {
      setPhase('done')
      env.onOk()
      return
    }
    setPhase('between')
    ctl.feedback('good')
    timers.later(() => {
      setRound(round + 1)
      playRound(echoRoundSequence(sequence, config, round + 1))
    }, NEXT_ROUND_MS)
  }

  const retryRound = () => {
    setPhase('between')
    setPosition(0)
    env.onNo(t('ek.game.echoNo'))
    timers.later(() => playRound(), retryDelayMs())
  }

  const tap = (degree: number) => {
    const row = rowForDegree(rows, degree)
    if (row && phase !== 'listen') audio.preview(row.p, system)
    if (phase !== 'play' || isDone) return
    ctl.activity()
    const verdict = judgeEchoTap(target, position, degree)
    if (verdict === 'ok') setPosition(position + 1)
    else if (verdict === 'done') winRound()
    else retryRound()
  }

  const needsTap = useAutoPlayOnce(env.autoPlayMs, phase !== 'idle', () => playRound())

  const replayForHelp = useEffectEvent(() => {
    if (phase === 'play') playRound()
  })
  useEffect(() => {
    if (help >= 2) replayForHelp()
  }, [help])

  const replay = () => {
    ctl.activity()
    playRound()
  }
  const lit = litIndex === undefined ? undefined : target[litIndex]
  return { target, round, position, phase, lit, needsTap, tap, replay }
}
