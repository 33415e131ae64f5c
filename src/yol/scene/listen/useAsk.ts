import type { GameNote, TaskStep } from '@tuvo/lessons'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { GameEnv } from '../../kit/types'
import { useGameTimers } from '../../kit/useGameTimers'
import { retryDelayMs } from '../../kit/verdict'
import { isAskAnswerRight } from './asks'

interface AskOptions {
  task: TaskStep | undefined
  melody: GameNote[] | undefined
  env: GameEnv
  /** No answer is taken: a playback runs, or the step is done. */
  isLocked: boolean
  /** Called when the child may answer again after a wrong answer. */
  onAgain(): void
}

/** The question after a tune. */
export function useAsk({ task, melody, env, isLocked, onAgain }: AskOptions) {
  const { t } = useTranslation()
  const timers = useGameTimers()
  const [isRevealed, setIsRevealed] = useState(false)
  const [chosen, setChosen] = useState<{ index: number; isRight: boolean }>()

  const answer = (index: number) => {
    if (!task?.ask || !melody || isLocked || chosen) return
    env.ctl.activity()
    const isRight = isAskAnswerRight(task.ask, melody, task.answer, index)
    setChosen({ index, isRight })
    if (isRight) return env.onOk()
    env.onNo(t('ek.verdict.askNo'))
    timers.later(() => {
      setChosen(undefined)
      onAgain()
    }, retryDelayMs())
  }
  return { isRevealed, reveal: () => setIsRevealed(true), chosen, answer }
}

export type AskState = ReturnType<typeof useAsk>
