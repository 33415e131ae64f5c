import { expandLevels, type LimpLevel } from '@tuvo/lessons'
import { joinClasses } from '@tuvo/ui'
import { Sign } from '@tuvo/ui/drawing/games'
import { type CSSProperties, useState } from 'react'
import { useTranslation } from 'react-i18next'
import {
  Controls,
  flows,
  GameArea,
  type GameEnv,
  type GameProps,
  type GameSound,
  type PlayedTap,
  PressPad,
  Prompt,
  Rounds,
  StartButton,
  useGamePlayer,
  useMark,
  useOneShot,
  useSeenTime,
  useSoundCheck,
  useTapRun,
  ZunuMarker,
} from '../../kit'
import {
  barMsOf,
  barOfTap,
  cleanBars,
  type Foot,
  groupOffsets,
  type LimpReason,
  limpWindowMs,
  walkBars,
} from './rules'
import './limp.css'

const GROUPING = [2, 2, 2, 3]
const FASTEST_STEP_MS = 220
const SLOWEST_STEP_MS = 420
/** How many bars more than needed the walk lasts. */
const SPARE_BARS = 3
const JUDGE_MS = 20
const STUMBLE_MS = 1100
const FLASH_MS = 140
const FEET: Foot[] = ['L', 'R']
const footNames = { L: 'left', R: 'right' } as const
const footKeys = { L: 'ArrowLeft', R: 'ArrowRight' } as const

/** A limping walk: one foot at the start of each group, left and right in turn. */
export default function LimpGame({ env, config }: GameProps<'limp'>) {
  return (
    <Rounds env={env} flow={flows.meter} rounds={expandLevels(config)}>
      {(env, level, index) => <LimpRound env={env} level={level} isFirst={index === 0} />}
    </Rounds>
  )
}

interface LimpRoundProps {
  env: GameEnv
  level: LimpLevel
  isFirst: boolean
}

function LimpRound({ env, level, isFirst }: LimpRoundProps) {
  const { t } = useTranslation()
  const { grouping = GROUPING, bars: need = 2, hide = false, accent = 'groups' } = level
  const stepMs = Math.min(
    SLOWEST_STEP_MS,
    Math.max(FASTEST_STEP_MS, Math.round(env.stepSec * 1000)),
  )
  const { windowMs } = useSeenTime(limpWindowMs(grouping, stepMs))
  const bar = { grouping, stepMs, windowMs }
  const barMs = barMsOf(bar)
  const steps = barMs / stepMs
  const starts = groupOffsets(grouping)
  const most = need + SPARE_BARS
  const [barsDone, setBarsDone] = useState(0)
  const [stumble, setStumble] = useMark<LimpReason>(STUMBLE_MS)
  const [flashing, setFlashing] = useMark<Foot>(FLASH_MS)
  const player = useGamePlayer(env)
  const sound = useSoundCheck()

  const isAccented = (step: number) => (accent === 'bar' ? step === 0 : starts.includes(step))
  const walk = (): GameSound[] =>
    Array.from({ length: (1 + most) * steps + 1 }, (_, index): GameSound[] => {
      const step = index % steps
      const beat = { at: (index / 1000) * stepMs, dur: (stepMs / 1000) * 0.95 }
      const shaker: GameSound = { ...beat, drum: 'shaker', tag: `step${step}` }
      return isAccented(step) ? [shaker, { ...beat, drum: 'kick' }] : [shaker]
    }).flat()
  /** Touches count from the first bar that is walked. */
  const walked = (taps: readonly PlayedTap[]) =>
    taps.flatMap(({ ms, d }) => (ms - barMs < -bar.windowMs ? [] : [{ ms: ms - barMs, d }]))
  const run = useTapRun(env, {
    player,
    // There is no count: the first bar of the walk is only heard.
    beatSec: 0,
    countIn: 0,
    lengthSec: ((1 + most) * barMs) / 1000,
    windowMs: bar.windowMs,
    sounds: walk,
    worthOf: (taps) => cleanBars(walked(taps), bar, most),
    onJudge: (taps) => {
      const { reason = 'miss' } = walkBars(walked(taps), bar, most, need)
      env.onNo(t(`e4c.limp.no.${reason}`))
    },
  })
  const taps = walked(run.taps)
  const { streak } = walkBars(taps, bar, barsDone, need)
  const nextJudgeMs = (barsDone + 2) * barMs + bar.windowMs + JUDGE_MS
  const judgeBar = () => {
    const now = walkBars(taps, bar, barsDone + 1, need)
    setBarsDone(barsDone + 1)
    if (now.streak >= need) {
      run.end('result')
      env.onOk()
    } else if (now.streak === 0) setStumble(now.reason)
  }
  useOneShot(
    run.isLive && run.zeroMs !== undefined && barsDone < most
      ? Math.max(0, run.zeroMs + nextJudgeMs - performance.now())
      : undefined,
    judgeBar,
    `${run.zeroMs}/${barsDone}`,
  )
  const start = () =>
    sound.whenSounding(() => {
      setBarsDone(0)
      setStumble(undefined)
      run.start()
    })
  const tap = (foot: Foot) => {
    setFlashing(foot)
    run.tap(FEET.indexOf(foot) + 1)
  }

  const lastBar = taps.length > 0 ? barOfTap(taps[taps.length - 1].ms, bar) : -1
  const inBar = taps.filter(({ ms }) => barOfTap(ms, bar) === lastBar).length
  const stepped = run.isLive ? Math.min(grouping.length, inBar) : 0
  const position = stepped === 0 ? 0 : starts[stepped - 1] + grouping[stepped - 1] / 2
  const isCounting = run.isLive && (run.shownMs() ?? 0) < barMs - bar.windowMs
  const prompt = () => {
    if (stumble) return t(`e4c.limp.no.${stumble}`)
    if (sound.isSilent) return t('e4c.noAudio')
    if (isCounting) return t('e4c.limp.listen')
    if (run.isLive) return t('e4c.limp.go', { n: streak, need })
    const isNext = !isFirst && run.phase !== 'result' && !env.isDone
    return t(isNext ? 'e4c.levelUp' : 'e4c.limp.prompt')
  }
  const isLit = (step: number) => player.isLit(`step${step}`)
  const shortest = Math.min(...grouping)
  return (
    <GameArea
      kind="limp"
      squares={steps}
      facts={{
        phase: run.isLive ? 'live' : run.phase,
        zero: run.zeroMs === undefined ? 0 : run.zeroMs + barMs,
        step: stepMs,
        bar: barMs,
        window: bar.windowMs,
        grouping: grouping.join('+'),
        starts: starts.map((step) => step * stepMs).join(),
        need,
        streak,
        maxbars: most,
        hide,
      }}
    >
      <Prompt testId="yol-limp-status">{prompt()}</Prompt>
      <div className="g-tray limp-path" data-testid="yol-limp-path">
        <div className="limp-lane" aria-hidden="true">
          <span
            className="limp-zunu"
            style={{ '--at': position / steps } as CSSProperties}
            data-walked={stepped}
          >
            <ZunuMarker wobble={stumble !== undefined} testId="yol-limp-zunu" />
          </span>
        </div>
        {hide ? (
          <ol className="limp-cells" data-testid="yol-limp-steps">
            {Array.from({ length: steps }, (_, step) => (
              <li key={step} className={joinClasses(isLit(step) && 'is-lit')} />
            ))}
          </ol>
        ) : (
          <ol className="limp-groups" data-testid="yol-limp-groups">
            {grouping.map((length, group) => (
              <li
                key={group}
                className={joinClasses(
                  length > shortest && 'is-long',
                  group < stepped && 'is-stepped',
                )}
                style={{ '--len': length } as CSSProperties}
                data-len={length}
              >
                <Sign name="foot" value={group % 2 ? 'right' : 'left'} />
                <span className="limp-cells">
                  {Array.from({ length }, (_, step) => (
                    <i
                      key={step}
                      className={joinClasses(isLit(starts[group] + step) && 'is-lit')}
                    />
                  ))}
                </span>
              </li>
            ))}
          </ol>
        )}
      </div>
      <div className="limp-feet" role="group" aria-label={t('e4c.limp.feet')}>
        {FEET.map((foot) => (
          <PressPad
            key={foot}
            label={t(`e4c.limp.${footNames[foot]}`)}
            isPressed={flashing === foot}
            disabled={env.isDone}
            testId={`yol-limp-${footNames[foot]}`}
            playKey={footKeys[foot]}
            onPress={() => tap(foot)}
            sign={<Sign name="foot" value={footNames[foot]} />}
          />
        ))}
      </div>
      <Controls>
        <StartButton env={env} run={run} testId="yol-limp-start" onStart={start}>
          {t(run.phase === 'result' || !isFirst ? 'e4c.again' : 'e4c.start')}
        </StartButton>
      </Controls>
    </GameArea>
  )
}
