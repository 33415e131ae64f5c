import type { PackStep } from '@tuvo/lessons'
import { type StepAudio, useStepAudio } from '../../audio'
import { useUiLanguage } from '../../i18n'
import { useYolProgress } from '../../store/yolProgress'
import { stepNarrationUrl } from '../kit/steps'

/** Reads a task aloud. There is narration in Turkish only. */
export function useStepNarration(week: number, step: PackStep, index: number): StepAudio {
  const language = useUiLanguage()
  const autoRead = useYolProgress((state) => state.autoRead)
  const url = language === 'tr' ? stepNarrationUrl(week, step, index) : undefined
  return useStepAudio(url ? `${import.meta.env.BASE_URL}${url}` : null, autoRead)
}
