import { expandLevels, type HoldLevel, WAGON_LENGTHS } from '@tuvo/lessons'
import { Sign } from '@tuvo/ui/drawing/games'
import { useEffect, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { IkonOynat } from '../../../components/ikon'
import { REDUCED_MOTION, touchMs, useMediaQuery } from '../../../platform'
import {
  BlockRail,
  Controls,
  flows,
  GameArea,
  GameButton,
  type GameEnv,
  type GameProps,
  Prompt,
  Rounds,
  SoundBlock,
  useFrames,
  useGamePlayer,
  useOneShot,
  useSeenTime,
} from '../../kit'
import { HoldPad } from './HoldPad'
import {
  type HoldScore,
  holdFault,
  holdStarts,
  holdStepMs,
  holdWindowMs,
  isHoldPassed,
  LONG_STEPS,
  type Press,
  scoreHold,
} from './rules'
import './hold.css'

const COUNT = 3
/** How long the run waits for a late finger after the last block. */
const GRACE_MS = 150
/** How many steps fill the meter. */
const METER_STEPS = 3.4
const STILL_STAGES = 8
const SOUNDING = { long: 1.8, short: 0.45 }

type Phase = 'idle' | 'demo' | 'count' | 'run' | 'result'

/** Long notes, short notes and rests, with one big pad. */
export default function HoldGame({ env, config }: GameProps<'hold'>) {
  return (
    <Rounds env={env} flow={flows.puzzle} rounds={expandLevels(config)}>
      {(env, level) => <HoldRound env={env} level={level} />}
    </Rounds>
  )
}

function HoldRound({ env, level: { seq, minShare } }: { env: GameEnv; level: HoldLevel }) {
  const { t } = useTranslation()
  const isStill = useMediaQuery(REDUCED_MOTION)
  const [phase, setPhase] = useState<Phase>('idle')
  const [zeroMs, setZeroMs] = useState<number>()
  const [score, setScore] = useState<HoldScore>()
  const [count, setCount] = useState(0)
  const [current, setCurrent] = useState(-1)
  const [held, setHeld] = useState<{ since: number; silence: () => void; press?: Press }>()
  const presses = useRef<Press[]>([])
  const rail = useRef<HTMLDivElement>(null)
  const meter = useRef<HTMLElement>(null)
  const player = useGamePlayer(env)

  const stepMs = holdStepMs(env.stepSec)
  const { leadMs, windowMs } = useSeenTime(holdWindowMs(stepMs))
  const starts = holdStarts(seq, stepMs)
  const squares = seq.reduce((sum, block) => sum + WAGON_LENGTHS[block], 0)
  const totalMs = squares * stepMs
  const isResting = phase === 'idle' || phase === 'result'

  const begin = (next: 'demo' | 'count') => {
    setScore(undefined)
    setZeroMs(undefined)
    setPhase(next)
  }
  const playDemo = () => {
    begin('demo')
    const sounds = seq.flatMap((block, index) =>
      block === 'rest'
        ? []
        : [{ d: 1, at: starts[index] / 1000, dur: (SOUNDING[block] * stepMs) / 1000 }],
    )
    const lengthSec = totalMs / 1000
    player.play(sounds, { lengthSec, onBegin: setZeroMs, onEnd: () => setPhase('idle') })
  }
  const judge = (endMs: number) => {
    const judged = scoreHold(seq, presses.current, stepMs, endMs)
    setScore(judged)
    setPhase('result')
    if (isHoldPassed(judged, minShare)) env.onOk()
    else env.onNo(t(`e4a.hold.no.${holdFault(judged, seq.includes('rest'))}`))
  }
  /** Starts a run. Only the child's own pad sounds in it. */
  const start = () => {
    presses.current = []
    begin('count')
    setCount(COUNT)
    const endMs = totalMs + windowMs + GRACE_MS
    player.play([], {
      lengthSec: (COUNT * stepMs + endMs) / 1000,
      onBegin: (beganMs) => setZeroMs(beganMs + COUNT * stepMs),
      onEnd: () => judge(endMs),
      onCut: () => setPhase('idle'),
    })
  }
  const untilZero = phase === 'count' && zeroMs ? zeroMs - performance.now() : undefined
  useOneShot(untilZero && Math.max(0, untilZero), () => setPhase('run'), zeroMs)

  const press = () => {
    const since = touchMs()
    const down = zeroMs === undefined ? Number.NEGATIVE_INFINITY : since - zeroMs
    const counts = (phase === 'count' || phase === 'run') && down >= -windowMs
    const recorded: Press | undefined = counts ? { down } : undefined
    if (recorded) presses.current.push(recorded)
    setHeld({ since, silence: player.hold(1), press: recorded })
  }
  const release = () => {
    if (!held) return
    held.silence()
    if (held.press) held.press.up = held.press.down + touchMs() - held.since
    setHeld(undefined)
  }
  const leave = useRef(release)
  leave.current = release
  useEffect(() => () => leave.current(), [])

  const drawMeter = () => {
    const full = held ? Math.min(1, (performance.now() - held.since) / (METER_STEPS * stepMs)) : 0
    const shown = isStill ? Math.floor(full * STILL_STAGES) / STILL_STAGES : full
    meter.current?.style.setProperty('--full', String(shown))
  }
  useFrames(!isResting || held !== undefined, () => {
    drawMeter()
    if (isResting || zeroMs === undefined) return
    const at = performance.now() - zeroMs + leadMs
    const now = starts.filter((start) => start <= at).length - 1
    const done = isStill ? (starts[now] ?? 0) / totalMs : Math.min(1, Math.max(0, at / totalMs))
    rail.current?.style.setProperty('--at', done.toFixed(4))
    setCount(Math.min(COUNT, Math.max(1, Math.ceil(-at / stepMs))))
    setCurrent(now)
  })
  // Once the finger has left, there may be no further frame that empties the meter.
  useEffect(() => {
    if (!held) meter.current?.style.setProperty('--full', '0')
  }, [held])

  return (
    <GameArea kind="hold" squares={squares}>
      <Prompt testId="yol-hold-goal">{t('e4a.hold.goal')}</Prompt>
      <div
        className="hold-round"
        data-phase={phase}
        data-step-ms={stepMs}
        data-zero={Math.round(zeroMs ?? 0)}
        data-count={count}
        data-testid="yol-hold-round"
      >
        <BlockRail
          ref={rail}
          name={t('e4a.hold.seq')}
          isRunning={phase === 'demo' || phase === 'run'}
          testId="yol-hold-seq"
        >
          {seq.map((block, index) => (
            <SoundBlock
              key={index}
              len={WAGON_LENGTHS[block]}
              isRest={block === 'rest'}
              isLit={!isResting && index === current}
              look={score && (score.codes[index] === 'ok' ? 'hit' : 'miss')}
              name={t(`e4a.train.kind.${block}`)}
              facts={{ 'data-kind': block, 'data-code': score?.codes[index] }}
              testId={`yol-hold-item-${index}`}
            />
          ))}
        </BlockRail>
        {phase === 'count' && (
          <span className="hold-count" role="status" data-testid="yol-hold-count">
            {count}
          </span>
        )}
      </div>
      <div className="hold-toy">
        <HoldPad
          isHeld={held !== undefined}
          disabled={env.isDone || phase === 'demo'}
          testId="yol-hold-pad"
          onDown={press}
          onUp={release}
        >
          <Sign name="hold" />
          <b>{t('e4a.hold.pad')}</b>
        </HoldPad>
        <span className="hold-meter" ref={meter} aria-hidden="true">
          <i
            className="hold-zone"
            style={{
              left: `${(LONG_STEPS.least / METER_STEPS) * 100}%`,
              right: `${(1 - LONG_STEPS.most / METER_STEPS) * 100}%`,
            }}
          />
          <i className="hold-fill" data-testid="yol-hold-fill" />
        </span>
      </div>
      <Controls>
        <GameButton
          icon={<IkonOynat />}
          disabled={!isResting || env.isDone}
          testId="yol-hold-hear"
          onClick={playDemo}
        >
          {t('e4a.hold.hear')}
        </GameButton>
        <GameButton
          isPrimary
          glows={env.help >= 1 && isResting}
          disabled={!isResting || env.isDone}
          testId="yol-hold-start"
          onClick={start}
        >
          {t(score ? 'e4a.again' : 'e4a.hold.start')}
        </GameButton>
      </Controls>
    </GameArea>
  )
}
