import {
  foldUpperHome,
  SIGHTREAD_MIN_HIT,
  SIGHTREAD_WINDOW_MS,
  type SightreadLevel,
} from '@tuvo/lessons'
import { useLayoutEffect, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { REDUCED_MOTION, useMediaQuery } from '../../../platform'
import {
  Controls,
  flows,
  GameArea,
  GameButton,
  type GameConfig,
  type GameEnv,
  type GameProps,
  isTapRunPassed,
  MiniPad,
  Prompt,
  Rounds,
  rowsOfDegrees,
  useEchoes,
  useFrames,
  useGamePlayer,
  useStoneRun,
  wasTooBusy,
} from '../../kit'
import { columnCenter, cursorPlace, staffGeometry } from '../../kit/staff/geometry'
import type { StaffNoteState } from '../../kit/staff/StaffNote4f'
import { StaffView4f } from '../../kit/staff/StaffView4f'
import { buildStaffMap, writeNote } from '../../kit/staff/staffMap'
import { beatMsOf, buildTimedTargets, levelBpm, timedLength } from '../../kit/staff/timedTune'
import { cursorPosition, practiceStep } from './rules'

/** After this many wrong pads the right one glows. */
const MISSES_TO_HELP = 2
const SHAKE = { drum: 'shaker', dur: 0.1 } as const

interface RoundProps {
  env: GameEnv
  level: SightreadLevel
  config: GameConfig<'sightread'>
  scaleId: string
}

function SightreadRound({ env, level, config, scaleId }: RoundProps) {
  const { t } = useTranslation()
  const { practice = true, windowMs = SIGHTREAD_WINDOW_MS, minHit = SIGHTREAD_MIN_HIT } = config
  const [map] = useState(() => buildStaffMap(env.rows, scaleId))
  const beatMs = beatMsOf(levelBpm(level.bpm, env.bpm))
  const targets = buildTimedTargets(level.tune, beatMs)
  const lengthMs = timedLength(targets, beatMs)
  const [practised, setPractised] = useState(practice ? 0 : targets.length)
  const [misses, setMisses] = useState(0)
  const [reached, setReached] = useState(0)
  const player = useGamePlayer(env)
  const echoes = useEchoes()
  const run = useStoneRun(env, {
    player,
    targets,
    beatSec: beatMs / 1000,
    lengthSec: lengthMs / 1000,
    windowMs,
    sounds: () =>
      Array.from({ length: Math.round(lengthMs / beatMs) }, (_, beat) => ({
        ...SHAKE,
        at: (beat * beatMs) / 1000,
      })),
    onJudge(match) {
      if (isTapRunPassed(match, minHit)) return env.onOk()
      env.onNo(t(`e4f.sightread.no.${wasTooBusy(match, minHit) ? 'many' : 'late'}`))
    },
  })
  const { hit, hits } = run.match
  const awaited = targets[practised]

  const tap = (degree: number) => {
    player.touch(degree)
    if (!awaited) return run.tap(degree)
    const { index, hint } = practiceStep(practised, awaited.d, degree)
    if (hint) {
      if (echoes.isEcho()) return
      setMisses(misses + 1)
      return env.onNo(t(`e4f.sightread.no.${hint === 'higher' ? 'up' : 'down'}`))
    }
    echoes.answered()
    env.ctl.feedback('good')
    setPractised(index)
    setMisses(0)
  }

  const geometry = staffGeometry(map, targets.length)
  const isStill = useMediaQuery(REDUCED_MOTION)
  const cursor = useRef<HTMLElement>(null)
  const moveCursor = (position: number) => {
    const index = Math.floor(position)
    const from = columnCenter(map, index)
    const to = columnCenter(map, Math.min(index + 1, targets.length - 1))
    const x = isStill ? from : from + (to - from) * (position - index)
    if (cursor.current) cursor.current.style.transform = cursorPlace(geometry, x)
  }
  useFrames(run.isLive, () => {
    const position = cursorPosition(targets, run.shownMs() ?? 0)
    moveCursor(position)
    setReached(Math.floor(position))
  })
  useLayoutEffect(() => {
    if (!run.isLive) moveCursor(awaited ? practised : 0)
  })

  const stateOf = (index: number): StaffNoteState => {
    if (awaited) return index < practised ? 'ok' : index === practised ? 'now' : 'idle'
    if (hit[index]) return 'ok'
    return run.phase === 'run' && index === reached ? 'now' : 'idle'
  }
  const prompt = () => {
    if (awaited) return t('e4f.sightread.promptPractice')
    if (run.phase === 'count') return t('e4f.sightread.ready')
    if (run.phase === 'run') return t('e4f.sightread.go')
    if (run.phase === 'result') return t('e4f.sightread.hits', { hits, total: targets.length })
    return t(practice ? 'e4f.sightread.practiceDone' : 'e4f.sightread.promptRun')
  }
  const helps = misses >= MISSES_TO_HELP || env.help >= 2
  const isLocked = Boolean(awaited) || run.isLive || env.isDone

  return (
    <GameArea
      isTall
      kind="sightread"
      facts={{ ...run.facts, phase: awaited ? 'practice' : run.phase, hits }}
    >
      <Prompt testId="yol-sightread-status">{prompt()}</Prompt>
      <div className="staff-desk">
        <StaffView4f
          map={map}
          notes={targets.map((target, index) => ({
            ...writeNote(map, target),
            state: stateOf(index),
          }))}
          cursorRef={cursor}
          label={t('e4f.translate.staffRow')}
          testId="yol-sightread-staff"
        />
        <MiniPad
          again="each"
          rows={rowsOfDegrees(env.rows, map.degrees)}
          glow={awaited && helps ? awaited.d : undefined}
          name={t('e4f.sightread.promptRun')}
          labelOf={(value) => t('e4f.common.pad', { n: foldUpperHome(value) })}
          disabled={env.isDone}
          onTap={tap}
        />
      </div>
      <Controls>
        <GameButton
          isPrimary
          glows
          disabled={isLocked}
          testId="yol-sightread-start"
          onClick={run.start}
        >
          {t(run.phase === 'result' ? 'e4f.common.again' : 'e4f.sightread.start')}
        </GameButton>
      </Controls>
    </GameArea>
  )
}

/** The child reads a tune from the staff: first note by note, then in time with the cursor. */
export default function SightreadGame({ env, config, pack }: GameProps<'sightread'>) {
  return (
    <Rounds env={env} flow={flows.sightread} rounds={config.levels}>
      {(env, level) => (
        <SightreadRound env={env} level={level} config={config} scaleId={pack.scaleId} />
      )}
    </Rounds>
  )
}
