import { type ReactNode, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { GameAudio } from '../../audio'
import type { StepCtl } from '../kit/types'
import { useGameTimers } from '../kit/useGameTimers'
import { useOneShot } from '../kit/useOneShot'
import { useStable } from '../kit/useStable'
import { CUE_DELAY_MS, type VerdictKind, verdictCue } from '../kit/verdict'

const BETWEEN_PRAISES_MS = 800
const WRONG_SHOWN_MS = 2800

export interface Verdict {
  kind: VerdictKind
  text: string
  /** Grows with each verdict, so that the same one is shown anew. */
  n: number
}

interface VerdictOptions {
  ctl: StepCtl
  cues: GameAudio
  isDone: boolean
  /** The narration speaks, so no sound is played. */
  narrating: boolean
  /** The step's own tune plays: the cue would sound over it. */
  isSounding: () => boolean
}

/** What the step thinks of an answer: a line, a word from Zunu, a short cue. */
export function useVerdict({ ctl, cues, isDone, narrating, isSounding }: VerdictOptions) {
  const { t } = useTranslation()
  const timers = useGameTimers()
  const [verdict, setVerdict] = useState<Verdict>()
  const isFinished = useRef(false)
  const lastOk = useRef(Number.NEGATIVE_INFINITY)

  const playCue = useStable((kind: VerdictKind) => {
    if (narrating || (kind === 'no' && isSounding())) return
    cues.playPitches(verdictCue(kind), 'edo12')
  })
  const showVerdict = (kind: VerdictKind, text: string, ...picture: [ReactNode?]) => {
    if (kind === 'no' && (isFinished.current || isDone)) return
    if (kind === 'ok') {
      const now = performance.now()
      if (now - lastOk.current < BETWEEN_PRAISES_MS) return
      lastOk.current = now
    }
    setVerdict((last) => ({ kind, text, n: (last?.n ?? 0) + 1 }))
    ctl.say(text, kind === 'ok' ? 'happy' : 'thinking', ...picture)
    timers.later(() => playCue(kind), CUE_DELAY_MS)
  }
  const clearVerdict = () => setVerdict(undefined)
  useOneShot(verdict?.kind === 'no' ? WRONG_SHOWN_MS : undefined, clearVerdict, verdict)

  /** The step is won, also when its verdict was just shown. */
  const finishOk = () => {
    isFinished.current = true
    // Stops reading the task, as it is done.
    ctl.silenceReader()
    showVerdict('ok', t('yol.great'))
    ctl.done()
  }
  return { verdict, showVerdict, clearVerdict, finishOk }
}
