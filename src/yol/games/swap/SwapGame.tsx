import { type SwapLevel, totalLength } from '@tuvo/lessons'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import {
  Controls,
  FallingStones,
  flows,
  GameArea,
  type GameEnv,
  type GameProps,
  type GameSound,
  isTapRunPassed,
  ListenButton,
  octaveSteps,
  Prompt,
  Rounds,
  rowsOfDegrees,
  StartButton,
  squaresPerBeat,
  useGamePlayer,
  useModel,
  useSoundCheck,
  useStoneRun,
  wasTooBusy,
} from '../../kit'
import { type SwapRole, swapPartNotes, swapRoleOrder, swapTargets } from './rules'
import './swap.css'

const WINDOW_MS = 260
const MIN_HIT = 0.7
const LONGEST_BASS_SEC = 1.6
const LONGEST_TUNE_SEC = 0.6

const goals = { bass: 'e4d.swap.goalBass', melody: 'e4d.swap.goalMelody' } as const
const said = { bass: 'e4d.swap.saidBass', melody: 'e4d.swap.saidMelody' } as const
const roleNames = { bass: 'e4d.swap.roleBass', melody: 'e4d.swap.roleMelody' } as const

/** Two voices: the child plays one while Zunu plays the other, and then they swap. */
export default function SwapGame({ env, config }: GameProps<'swap'>) {
  return (
    <Rounds env={env} flow={flows.motif} rounds={config.levels}>
      {(env, level) => <SwapRound env={env} level={level} />}
    </Rounds>
  )
}

function SwapRound({ env, level }: { env: GameEnv; level: SwapLevel }) {
  const { t } = useTranslation()
  const { windowMs = WINDOW_MS, minHit = MIN_HIT } = level
  const [part, setPart] = useState<0 | 1>(0)
  const player = useGamePlayer(env)
  const sound = useSoundCheck()
  const role = swapRoleOrder(level)[part]
  const notes = swapPartNotes(level, role)
  const targets = swapTargets(notes, env.stepSec * 1000)
  const lanes = [...new Set(notes.map(({ d }) => d))].sort((a, b) => a - b)

  const pitchFor = (voice: SwapRole, degree: number) => {
    const p = player.pitchOf(degree)
    return p === undefined || voice === 'melody' ? p : p - octaveSteps(env.system)
  }
  const soundsOf = (voice: SwapRole): GameSound[] =>
    swapTargets(swapPartNotes(level, voice), env.stepSec * 1000).flatMap(
      ({ ms, d, len }, index) => {
        const p = pitchFor(voice, d)
        const dur = len * env.stepSec * 0.9
        return p === undefined ? [] : [{ p, at: ms / 1000, dur, tag: `${voice}${index}` }]
      },
    )
  const run = useStoneRun(env, {
    player,
    targets,
    beatSec: squaresPerBeat(env.stepSec, env.bpm) * env.stepSec,
    lengthSec: totalLength(notes) * env.stepSec,
    windowMs,
    sounds: () => soundsOf(role === 'bass' ? 'melody' : 'bass'),
    onJudge(match) {
      if (!isTapRunPassed(match, minHit))
        return env.onNo(t(wasTooBusy(match, minHit) ? 'e4d.swap.noMany' : 'e4d.swap.noLate'))
      if (part === 1) return env.onOk()
      setPart(1)
      run.end()
    },
  })
  const { hit, hits } = run.match
  const isJudged = run.phase === 'result'
  const model = useModel(env, player, () => [...soundsOf('melody'), ...soundsOf('bass')], {
    playsAsHelp: false,
    glowsAsHelp: sound.isSilent,
  })
  const litIndex = run.isLive ? -1 : notes.findIndex((_, index) => player.isLit(role + index))

  const tap = (degree: number) => {
    const p = pitchFor(role, degree)
    const len = role === 'bass' ? (level.bass.find(({ d }) => d === degree)?.len ?? 4) : 2
    const longest = role === 'bass' ? LONGEST_BASS_SEC : LONGEST_TUNE_SEC
    if (p !== undefined) player.touchPitch(p, { dur: Math.min(longest, len * env.stepSec * 0.9) })
    run.tap(degree)
  }
  const prompt = () => {
    if (run.phase === 'count') return t('e4d.swap.ready')
    if (run.phase === 'run') return t('e4d.swap.go')
    if (isJudged) return t('e4d.swap.hits', { hits, total: targets.length })
    return part === 1 ? t('e4d.swap.partDone') : undefined
  }
  return (
    <GameArea
      kind="swap"
      isTall
      facts={{
        ...run.facts,
        phase: player.isPlaying && !run.isLive ? 'example' : run.phase,
        part: part + 1,
        role,
      }}
    >
      <Prompt task={t(goals[role])} said={t(said[role])} testId="yol-swap-status">
        {prompt()}
      </Prompt>
      <p className="swap-role" data-role={role}>
        <b>{t(roleNames[role])}</b> {t('e4d.swap.part', { n: part + 1 })}
      </p>
      <FallingStones
        kind="swap"
        run={run}
        targets={targets}
        lanes={lanes}
        hit={hit}
        isJudged={isJudged}
        litIndex={litIndex}
        pads={{
          rows: rowsOfDegrees(env.rows, lanes),
          name: t(goals[role]),
          labelOf: (value) =>
            t(role === 'bass' ? 'e4d.swap.bassPad' : 'e4d.swap.pad', {
              n: lanes.indexOf(value) + 1,
            }),
          testIdOf: (value) => `yol-swap-pad-${value}`,
          disabled: env.isDone,
          onTap: tap,
        }}
      />
      <Controls>
        <ListenButton model={model} isPrimary={false} testId="yol-swap-listen">
          {t('e4d.swap.listen')}
        </ListenButton>
        <StartButton
          env={env}
          run={run}
          disabled={model.isDisabled}
          testId="yol-swap-start"
          onStart={() => sound.whenSounding(run.start)}
        >
          {t('e4d.swap.start')}
        </StartButton>
        {sound.note}
      </Controls>
    </GameArea>
  )
}
