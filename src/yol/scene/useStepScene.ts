import type { LessonPack, PackStep } from '@tuvo/lessons'
import { cycleById, levelRows, resolveScale } from '@tuvo/theory'
import { type ReactNode, type RefObject, useEffect, useEffectEvent, useMemo, useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { useGameAudio } from '../../audio'
import type { FeedbackFx } from '../kit/feedback'
import { stepSeconds } from '../kit/stepSeconds'
import { stepKindOf } from '../kit/steps'
import type { GameEnv, HelpLevel, StepCtl } from '../kit/types'
import { useStable } from '../kit/useStable'
import { stepReplaysItself } from '../player/pacing'
import { useEmbeddedScores } from './embedded/useEmbeddedScores'
import { useAsk } from './listen/useAsk'
import { usePadStep } from './pad/usePadStep'
import { useMelody } from './useMelody'
import { useVerdict } from './useVerdict'

export interface StepSceneProps {
  pack: LessonPack
  week: number
  /** The step's position in the pack. */
  index: number
  step: PackStep
  isDone: boolean
  ctl: StepCtl
  /** When the step's tune plays by itself; nothing: only when asked. */
  autoPlayMs?: number
  help?: HelpLevel
  /** The player's last feedback effect. */
  fx?: FeedbackFx
  /** The step's text is being read aloud. */
  narrating: boolean
  /** The player's card of the step. */
  info?: ReactNode
}

/** A chord that shows where to begin when there is no tune to show. */
const FIRST_STONES = [1, 3, 5]

function pressListenButton(block: RefObject<HTMLElement | null>): void {
  block.current?.querySelector<HTMLButtonElement>('[data-testid="dictation-listen"]')?.click()
}

/** Runs one step: its tune, its pads, its question, and what becomes of the child's answers. */
export function useStepScene(props: StepSceneProps) {
  const { pack, step, isDone, ctl, autoPlayMs, help = 0, narrating } = props
  const { t } = useTranslation()
  const audio = useGameAudio()
  const block = useRef<HTMLDivElement>(null)
  const kind = stepKindOf(step)
  const task = step.kind === 'task' ? step : undefined
  const { level, scaleId, cycleId, tempo } = pack
  const rows = useMemo(() => levelRows(level, scaleId), [level, scaleId])

  const verdicts = useVerdict({ ctl, isDone, narrating })
  const onOk = useStable(verdicts.finishOk)
  const onNo = useStable((text: string) => verdicts.showVerdict('no', text))
  const env: GameEnv = {
    audio,
    rows,
    system: resolveScale(scaleId).system,
    stepSec: stepSeconds(cycleById(cycleId), tempo),
    bpm: tempo,
    isDone,
    autoPlayMs,
    help,
    ctl,
    onOk,
    onNo,
  }

  const pad = usePadStep(env, kind === 'pad' ? task : undefined)
  const ownMelody = task?.game ? undefined : task?.play
  const melodyStones = kind === 'pad' ? pad.melody : ownMelody
  const isHearingTask = kind === 'listen' && !task?.ask
  const melody = useMelody({
    env,
    melody: melodyStones,
    stepSec: env.stepSec * pad.tempoScale,
    isTask: isHearingTask,
    isTouched: pad.isTouched,
    onHeard: () => {
      if (task?.ask) ask.reveal()
    },
  })
  const ask = useAsk({
    task,
    melody: melodyStones,
    ctl,
    isLocked: melody.isPlaying || isDone,
    onOk,
    onNo,
    onAgain: useStable(() => {
      verdicts.clearVerdict()
      melody.playMelody(false)
    }),
  })

  const showTogether = () => {
    if (kind === 'pad' && pad.target) melody.playStones(pad.target.slice(pad.position))
    else if (kind === 'pad' && !melodyStones) melody.playStones(FIRST_STONES)
    else melody.playMelody(isHearingTask)
  }
  const helpNow = useEffectEvent((level: HelpLevel) => {
    if (kind === 'dictation') {
      if (level === 2) pressListenButton(block)
    } else if (level === 3 && (kind === 'pad' || stepReplaysItself(kind, Boolean(melodyStones))))
      showTogether()
    else if (level === 2 && stepReplaysItself(kind, Boolean(melodyStones))) melody.playMelody(false)
  })
  useEffect(() => helpNow(help), [help])

  useEmbeddedScores(block, step, {
    onAnswer: (feedback) => {
      if (feedback === 'good') {
        ctl.feedback('good')
        verdicts.showVerdict('ok', t('yol.great'))
      } else onNo(t('ek.feedback.retry'))
    },
    onReached: onOk,
    onBelow: () => onNo(t('yol.moreListening')),
  })

  return {
    ...props,
    help,
    kind,
    task,
    env,
    /** Around the embedded page of an ear game. */
    block,
    stones: melodyStones,
    melody,
    pad,
    ask,
    verdict: verdicts.verdict,
  }
}

export type Scene = ReturnType<typeof useStepScene>
