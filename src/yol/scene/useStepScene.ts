import type { LessonPack, PackStep } from '@tuvo/lessons'
import { cycleById, levelRows, resolveScale } from '@tuvo/theory'
import { type ReactNode, useMemo } from 'react'
import { useGameAudio } from '../../audio'
import type { FeedbackFx } from '../kit/feedback'
import { stepSeconds } from '../kit/stepSeconds'
import { stepKindOf } from '../kit/steps'
import type { GameEnv, HelpLevel, StepCtl } from '../kit/types'
import { useStable } from '../kit/useStable'
import { useSoundingCtl } from './useSoundingCtl'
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
  /** Played with a class: what is written stays out of the child's own lesson. */
  isGuest?: boolean
}

/** What every tool of a step is given: the step, its sound, and what becomes of an answer. */
export function useStepScene(props: StepSceneProps) {
  const { pack, step, isDone, autoPlayMs, help = 0, narrating } = props
  const audio = useGameAudio()
  const { level, scaleId, cycleId, tempo } = pack
  const rows = useMemo(() => levelRows(level, scaleId), [level, scaleId])
  // The sounds for right and wrong need a player of their own: else they would stop the child's
  // tune.
  const cues = useGameAudio()
  const { ctl, isSounding } = useSoundingCtl(props.ctl, cues)
  const verdicts = useVerdict({ ctl, cues, isDone, narrating, isSounding })
  const onOk = useStable(verdicts.finishOk)
  const onNo = useStable((text: string, ...picture: [ReactNode?]) =>
    verdicts.showVerdict('no', text, ...picture),
  )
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
  return {
    ...props,
    ctl,
    help,
    kind: stepKindOf(step),
    task: step.kind === 'task' ? step : undefined,
    env,
    verdicts,
  }
}

export type Scene = ReturnType<typeof useStepScene>
