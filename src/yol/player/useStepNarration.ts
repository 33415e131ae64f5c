import type { PackStep } from '@tuvo/lessons'
import { type StepAudio, useStepAudio } from '../../audio'
import { useUiLanguage } from '../../i18n'
import { useYolProgress } from '../../store/yolProgress'
import { narrationIndex, narrationUrl } from '../kit/steps'

/** Reads a task aloud. There is narration in Turkish only. */
export function useStepNarration(week: number, step: PackStep, index: number): StepAudio {
  const language = useUiLanguage()
  const autoRead = useYolProgress((state) => state.autoRead)
  const isTask = step.kind === 'task'
  const url = narrationUrl(
    week,
    narrationIndex(step, index),
    isTask && language === 'tr',
    isTask && step.ses === false,
  )
  return useStepAudio(url ? `${import.meta.env.BASE_URL}${url}` : null, autoRead)
}
