import { Sign } from '@tuvo/ui/drawing/games'
import { useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { IkonMikrofon, IkonOynat } from '../../../components/ikon'
import { mouseClicks, touchMs } from '../../../platform'
import {
  BlockRail,
  Controls,
  GameArea,
  GameButton,
  type GameProps,
  type PlayedTap,
  PressPad,
  Prompt,
  retryDelayMs,
  SoundBlock,
  useGamePlayer,
  useMark,
  useOneShot,
} from '../../kit'
import { clapOnsetsMs, clapTolerance, compareClaps, meantClaps, turnEndsAfterMs } from './rules'
import { type ClapMicState, useClapMic } from './useClapMic'
import './clap.css'

const TOLERANCE_MS = 280
const HIT_SEC = 0.2
const TURN_DELAY_MS = 350
const IDLE_MS = 8000
const FLASH_MS = 160

const hints = {
  few: 'e3c.clap.hintFew',
  many: 'e3c.clap.hintMany',
  timing: 'e3c.clap.hintTiming',
} as const
const micTexts = {
  asking: 'e3c.clap.micAsking',
  calibrating: 'e3c.clap.micCalibrating',
  on: 'e3c.clap.micOn',
  denied: 'e3c.clap.micDenied',
  unavailable: 'e3c.clap.micUnavailable',
  noisy: 'e3c.clap.micNoisy',
  silent: 'e3c.clap.micSilent',
} as const
const canOpen: ClapMicState[] = ['idle', 'denied', 'unavailable']

/** Zunu claps a rhythm, and the child claps it back: on the pad, or with real hands. */
export default function ClapGame({ env, config }: GameProps<'clap'>) {
  const { t } = useTranslation()
  const { pattern, tolMs = TOLERANCE_MS } = config
  const [stage, setStage] = useState<'idle' | 'demo' | 'yours'>('idle')
  const [turnMs, setTurnMs] = useState(0)
  const [given, setGiven] = useState<readonly PlayedTap[]>([])
  const [isFlashing, setIsFlashing] = useMark<true>(FLASH_MS)
  const player = useGamePlayer(env)
  const onsets = clapOnsetsMs(pattern, env.stepSec)
  const tolerance = clapTolerance(onsets, tolMs)

  const add = (ms: number, clicks?: number) => {
    setGiven((before) => [...before, { ms, d: 1, clicks }])
    setIsFlashing(true)
  }
  const mic = useClapMic((ms) => {
    if (stage === 'yours') add(ms)
  })
  const isMic = mic.state === 'on'
  const taps = isMic ? given.map(({ ms }) => ms) : meantClaps(given, onsets, tolerance)
  const { close: closeMic } = mic
  useEffect(() => {
    if (env.isDone) closeMic()
  }, [env.isDone, closeMic])

  const beginTurn = () => {
    setTurnMs(performance.now())
    setStage('yours')
  }
  const playDemo = () => {
    setGiven([])
    setStage('demo')
    const claps = onsets.map((ms, tag) => ({
      drum: 'clap' as const,
      at: ms / 1000,
      dur: HIT_SEC,
      tag,
    }))
    player.play(claps, {
      onEnd: () => player.soon(beginTurn, TURN_DELAY_MS),
      onCut: () => setStage('idle'),
    })
  }
  const judge = () => {
    setStage('idle')
    if (taps.length === 0) return
    const verdict = compareClaps(taps, onsets, tolerance, isMic)
    if (verdict === 'ok') return env.onOk()
    env.onNo(t(hints[verdict]))
    player.soon(playDemo, retryDelayMs())
  }
  const lastMs = given[given.length - 1]?.ms ?? turnMs
  const quietMs =
    taps.length === 0 ? IDLE_MS : turnEndsAfterMs(taps.length, onsets, tolerance, isMic)
  const untilJudged = Math.max(0, lastMs + quietMs - performance.now())
  useOneShot(stage === 'yours' ? untilJudged : undefined, judge, lastMs)

  const tap = () => {
    if (!isMic) player.drum('clap')
    // The turn was over, but the child claps after all: it begins anew.
    const isLate = stage === 'idle' && turnMs > 0 && !player.isWaiting
    if (isLate) setStage('yours')
    if (isLate || stage === 'yours') add(touchMs(), mouseClicks())
  }
  const status = () => {
    if (stage === 'yours')
      return `${t('e3c.clap.yourTurn')} ${t('e3c.clap.count', { n: taps.length, total: onsets.length })}`
    return mic.state === 'idle' ? '' : t(micTexts[mic.state])
  }
  let clap = -1
  return (
    <GameArea
      kind="clap"
      squares={pattern.reduce((sum, length) => sum + Math.abs(length), 0)}
      facts={{
        stage: env.isDone ? 'done' : stage,
        count: taps.length,
        input: isMic ? 'mic' : 'tap',
        mic: mic.state,
      }}
    >
      <Prompt testId="yol-clap-note">{status()}</Prompt>
      <BlockRail name={t('e3c.clap.goal')}>
        {pattern.map((length, index) => {
          if (length > 0) clap += 1
          const isCounted = stage === 'yours' && clap < taps.length
          const isGot = length > 0 && (isCounted || env.isDone)
          return (
            <SoundBlock
              key={index}
              len={Math.abs(length)}
              isRest={length < 0}
              isLit={length > 0 && player.isLit(clap)}
              look={isGot ? 'hit' : undefined}
            />
          )
        })}
      </BlockRail>
      <PressPad
        label={t('e3c.clap.padAria')}
        isPressed={isFlashing}
        glows={stage === 'yours'}
        disabled={env.isDone}
        testId="yol-clap-pad"
        onPress={tap}
      >
        <Sign name="clap" />
        <b>{t('e3c.clap.pad')}</b>
      </PressPad>
      <p className="clap-privacy">{t('e3c.clap.micPrivacy')}</p>
      <Controls isOneLine>
        <GameButton
          icon={<IkonOynat />}
          isPrimary={stage !== 'yours'}
          disabled={player.isPlaying || env.isDone}
          testId="yol-clap-listen"
          onClick={playDemo}
        >
          {t('e3c.listen')}
        </GameButton>
        {canOpen.includes(mic.state) && (
          <GameButton
            icon={<IkonMikrofon />}
            disabled={env.isDone}
            testId="yol-clap-mic"
            onClick={mic.open}
          >
            {t('e3c.clap.micOpen')}
          </GameButton>
        )}
        {isMic && (
          <GameButton icon={<IkonMikrofon />} testId="yol-clap-mic-off" onClick={mic.close}>
            {t('e3c.clap.micOff')}
          </GameButton>
        )}
      </Controls>
    </GameArea>
  )
}
