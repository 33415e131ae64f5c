import { APPLAUSE_GOAL, APPLAUSE_WINDOW_MS, type ApplauseLevel, foldUpperHome } from '@tuvo/lessons'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import {
  Controls,
  FallingStones,
  flows,
  GameArea,
  GameButton,
  type GameEnv,
  type GameProps,
  Prompt,
  pickPlayableTunes,
  Rounds,
  rowForDegree,
  rowsOfDegrees,
  TuneCard,
  type TunePoolItem,
  useGamePlayer,
  useStoneRun,
  useTunePool,
} from '../../kit'
import {
  beatMsOf,
  buildTimedTargets,
  levelBpm,
  type StaffTune,
  timedLength,
} from '../../kit/staff/timedTune'
import { ApplauseHall } from './ApplauseHall'
import { Pedal } from './Pedal'
import {
  type ApplauseScore,
  applauseGoals,
  scoreApplause,
  weakestPart,
  winsApplause,
} from './rules'
import './applause.css'

const LOUD = 120
const SOFT = 64
/** The tune sounds softly under what the child plays. */
const GUIDE = 34
const GUIDE_SHARE = 0.9
const TAP_SEC = 0.5
const CHOICES = 3

interface RoundProps {
  env: GameEnv
  level: ApplauseLevel
  tune: StaffTune
  windowMs: number
}

function ApplauseRound({ env, level, tune, windowMs }: RoundProps) {
  const { t } = useTranslation()
  const beatMs = beatMsOf(levelBpm(level.bpm, env.bpm))
  const targets = buildTimedTargets(tune, beatMs)
  const lanes = [...new Set(targets.map(({ d }) => d))].sort((a, b) => a - b)
  const goal = level.goal ?? APPLAUSE_GOAL
  const [score, setScore] = useState<ApplauseScore>()
  const [best, setBest] = useState(0)
  const [isLoud, setIsLoud] = useState(false)
  const player = useGamePlayer(env)
  const run = useStoneRun(env, {
    player,
    targets,
    beatSec: beatMs / 1000,
    lengthSec: timedLength(targets, beatMs) / 1000,
    windowMs,
    sounds: () =>
      targets.map(({ d, ms, beats }) => ({
        d,
        at: ms / 1000,
        dur: (beats * beatMs * GUIDE_SHARE) / 1000,
        vel: GUIDE,
      })),
    onJudge(_, taps, windowMs) {
      const judged = scoreApplause(targets, taps, windowMs, beatMs, level.steady, level.loud)
      setScore(judged)
      setBest((before) => Math.max(before, judged.meter))
      if (winsApplause(judged, goal)) return env.onOk()
      const weakest = weakestPart(judged)
      if (weakest === 'notes')
        env.onNo(t('e4f.applause.no', { pct: Math.round(judged.meter * 100) }))
      else env.onNo(t(`e4f.applause.no-${weakest}`))
    },
  })
  const isJudged = run.phase === 'result'

  const start = () => {
    setScore(undefined)
    run.start()
  }
  const tap = (degree: number) => {
    player.touch(degree, { vel: isLoud ? LOUD : SOFT, dur: TAP_SEC })
    run.tap(degree, isLoud)
  }
  const prompt = () => {
    if (run.phase === 'count') return t('e4f.applause.ready')
    if (run.phase === 'run') return t('e4f.applause.go')
    return score && t('e4f.applause.hits', { hits: score.hits, total: targets.length })
  }
  const task = [
    t('e4f.applause.idle'),
    level.steady && t('e4f.applause.goals.steady'),
    level.loud && t(`e4f.applause.goals.loud-${level.loud}`),
    level.loud && t('e4f.applause.pedalTask'),
  ]
  return (
    <GameArea isTall kind="applause" facts={{ ...run.facts, phase: run.phase, loud: isLoud }}>
      <Prompt task={task.filter(Boolean).join(' ')} testId="yol-applause-status">
        {prompt()}
      </Prompt>
      <ApplauseHall
        goals={applauseGoals(level)}
        meter={score?.meter ?? (env.isDone ? 1 : 0)}
        best={best}
        goal={goal}
      />
      <FallingStones
        kind="applause"
        run={run}
        targets={targets}
        lanes={lanes}
        hit={run.match.hit}
        isJudged={isJudged}
        pads={{
          rows: rowsOfDegrees(env.rows, lanes),
          name: t('e4f.applause.go'),
          labelOf: (value) => t('e4f.common.pad', { n: foldUpperHome(value) }),
          disabled: env.isDone,
          onTap: tap,
        }}
      />
      <Controls>
        {level.loud && <Pedal isLoud={isLoud} onChange={setIsLoud} disabled={env.isDone} />}
        <GameButton
          isPrimary
          glows
          disabled={run.isLive || env.isDone}
          testId="yol-applause-start"
          onClick={start}
        >
          {t(isJudged ? 'e4f.applause.again' : 'e4f.applause.start')}
        </GameButton>
      </Controls>
    </GameArea>
  )
}

interface ChoiceProps {
  items: TunePoolItem[]
  disabled: boolean
  onPick: (item: TunePoolItem) => void
}

function TuneChoice({ items, disabled, onPick }: ChoiceProps) {
  const { t } = useTranslation()
  return (
    <GameArea kind="applause" facts={{ phase: 'pick' }}>
      <Prompt task={t('e4f.applause.pick')} testId="yol-applause-status" />
      <div className="tune-cards" role="group" aria-label={t('e4f.applause.pick')}>
        {items.map((item) => (
          <TuneCard
            key={item.id}
            item={item}
            disabled={disabled}
            onPick={() => onPick(item)}
            testId={`yol-applause-pick-${item.id}`}
          />
        ))}
      </div>
    </GameArea>
  )
}

/** A level without a tune of its own lets the child pick what to play. */
function ApplauseStage({ items, ...round }: Omit<RoundProps, 'tune'> & Pick<ChoiceProps, 'items'>) {
  const [picked, setPicked] = useState<TunePoolItem>()
  const tune = round.level.tune ?? picked?.timed
  if (!tune) return <TuneChoice items={items} disabled={round.env.isDone} onPick={setPicked} />
  return <ApplauseRound {...round} tune={tune} />
}

/** The rehearsal for the concert: the better a piece is played, the louder the applause. */
export default function ApplauseGame({ env, config, week }: GameProps<'applause'>) {
  const { fromLesson, windowMs = APPLAUSE_WINDOW_MS } = config
  const pool = useTunePool({ week, fromLesson, order: 'saved', rows: env.rows })
  const items = pickPlayableTunes(pool, {
    minNotes: 3,
    maxNotes: 8,
    want: CHOICES,
    playable: (degree) => rowForDegree(env.rows, degree) !== undefined,
  }).slice(0, CHOICES)
  return (
    <Rounds env={env} flow={flows.applause} rounds={config.levels}>
      {(env, level) => <ApplauseStage env={env} level={level} windowMs={windowMs} items={items} />}
    </Rounds>
  )
}
