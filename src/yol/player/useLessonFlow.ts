import type { LessonPack, PackStep } from '@tuvo/lessons'
import { useCallback, useMemo, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { silenceNarration } from '../../audio'
import { useUiLanguage } from '../../i18n'
import { useYolProgress } from '../../store/yolProgress'
import { useFeedbackFx } from '../kit/feedback'
import { isLastStep, nextStepIndex, previousStepIndex } from '../kit/steps'
import type { HelpLevel, StepCtl } from '../kit/types'
import { useOneShot } from '../kit/useOneShot'
import { advanceDelayFor } from '../kit/verdict'
import {
  AUTO_ADVANCE_MS,
  autoAdvanceEnabled,
  autoAdvanceState,
  autoPlayDelayMs,
  type IdleHelp,
  idleHelpArmed,
  idleHelpDelayMs,
  NO_HELP,
  nextIdleHelp,
  readIdleMs,
  readStepDoneDelayMs,
  stepReplaysItself,
} from './pacing'
import { factsOf } from './stepFacts'
import { useBubble } from './useBubble'
import { useStepNarration } from './useStepNarration'
import { useStepsDone } from './useStepsDone'

/**
 * As help the narration waits this long, and only speaks if the step hasn't begun a tune by then.
 */
const REPEAT_DELAY_MS = 150

/** The step that is shown, with the state that ends with it. */
interface Here {
  position: number
  isMelodyPlaying: boolean
  help: IdleHelp
  /** What the step wants said as help, in place of the usual words. */
  helpText?: string
}

const arriveAt = (position: number): Here => ({ position, isMelodyPlaying: false, help: NO_HELP })

export interface LessonRun {
  pack: LessonPack
  /** The steps that are shown: the lesson, or the homework alone. */
  steps: PackStep[]
  /** The place of the first of them in the pack. */
  firstIndex: number
  startPosition: number
  isHomework: boolean
  /** Set for a step that a class plays: the address that it leads back to. */
  backTo?: string
  onFinish(): void
}

/**
 * Leads from step to step: what is done, what happens by itself, and what the step can tell the
 * player. The pure rules in `pacing` decide when something happens; here each answer becomes a
 * timer.
 */
export function useLessonFlow(run: LessonRun) {
  const { pack, steps, firstIndex, startPosition, isHomework, onFinish } = run
  const { week } = pack
  const { t } = useTranslation()
  const language = useUiLanguage()
  const [enabled] = useState(autoAdvanceEnabled)
  const [idleMs] = useState(readIdleMs)
  const [here, setHere] = useState(() => arriveAt(startPosition))
  const [haltedIndex, setHaltedIndex] = useState<number>()

  const { position, isMelodyPlaying, help, helpText } = here
  const step = steps[position]
  const index = firstIndex + position
  const facts = factsOf(step, language)
  const { doneSteps, markDone } = useStepsDone(week, index, run.backTo !== undefined)
  const isDone = doneSteps?.includes(index) ?? false
  /**
   * The last step that the child has seen before. There the player doesn't move on by itself. A
   * last step that is already done when it opens counts as seen, too.
   */
  const [reviewLimit, setReviewLimit] = useState(() =>
    isDone && isLastStep(position, steps.length) ? index : -1,
  )
  const narration = useStepNarration(week, step, index)
  const { said, say } = useBubble(position, isDone)
  /** Whether the step itself has begun to sound since it was last helped. */
  const hasTuneBegun = useRef(false)
  const { fx, feedback } = useFeedbackFx()

  const noteActivity = useCallback(
    () => setHere((now) => ({ ...now, help: nextIdleHelp(now.help, 'activity') })),
    [],
  )
  const ctl = useMemo<StepCtl>(
    () => ({
      say: (text, mood, picture) => say(position, text, mood, picture),
      helpWith: (text) =>
        setHere((now) => (now.position === position ? { ...now, helpText: text } : now)),
      // Ignores a late report from a step that was left.
      playing: (isOn) =>
        setHere((now) => (now.position === position ? { ...now, isMelodyPlaying: isOn } : now)),
      done: markDone,
      silenceReader() {
        hasTuneBegun.current = true
        silenceNarration()
      },
      activity: noteActivity,
      feedback(kind) {
        feedback(kind)
        if (kind === 'retry') say(position, t('ek.feedback.retry'), 'thinking')
      },
    }),
    [position, markDone, noteActivity, say, feedback, t],
  )

  const isHalted = haltedIndex === index
  const pace = {
    enabled,
    manualMode: isHomework,
    started: true,
    finished: false,
    halted: isHalted,
    review: index <= reviewLimit,
    isDone,
    narrating: narration.narrating,
    heard: narration.heard,
  }

  const advance = () => {
    if (isLastStep(position, steps.length)) onFinish()
    else setHere(arriveAt(nextStepIndex(position, steps.length)))
  }
  const goBack = () => {
    setReviewLimit(Math.max(reviewLimit, index))
    setHere(arriveAt(previousStepIndex(position)))
  }

  useOneShot(readStepDoneDelayMs({ ...pace, ...facts }), markDone, index)

  const autoAdvance = autoAdvanceState(pace)
  const advanceMs = advanceDelayFor(step, AUTO_ADVANCE_MS)
  useOneShot(autoAdvance === 'advance' ? advanceMs : undefined, advance, index)

  const isWaiting = idleHelpArmed({
    ...pace,
    hwMode: isHomework,
    needsActivity: facts.needsActivity,
    melodyPlaying: isMelodyPlaying,
  })
  const helpMore = () => {
    hasTuneBegun.current = false
    setHere((now) => ({ ...now, help: nextIdleHelp(now.help, 'timeout') }))
  }
  useOneShot(idleHelpDelayMs(isWaiting, help.stage, idleMs), helpMore, help)

  const helpLevel: HelpLevel = isDone ? 0 : help.stage
  const autoRead = useYolProgress((state) => state.autoRead)
  const replaysItself = stepReplaysItself(facts.kind, facts.hasPlay)
  const repeatsText = helpLevel === 2 && !replaysItself && autoRead && narration.status === 'ready'
  const repeatNarration = () => {
    if (!hasTuneBegun.current && !isMelodyPlaying && !narration.playing) narration.toggle()
  }
  useOneShot(repeatsText ? REPEAT_DELAY_MS : undefined, repeatNarration, index)

  return {
    position,
    index,
    step,
    facts,
    doneSteps,
    isDone,
    isMelodyPlaying,
    narration,
    said,
    fx,
    ctl,
    autoAdvance,
    autoPlayMs: autoPlayDelayMs({ ...pace, ...facts }),
    helpLevel,
    helpText,
    /** Whether the help is something to hear. */
    isHelpHeard: replaysItself || repeatsText || isMelodyPlaying,
    noteActivity,
    markDone,
    advance,
    goBack,
    isHalted,
    /** Keeps the player from moving on by itself from this step, or lets it again. */
    toggleHalt: () => setHaltedIndex(isHalted ? undefined : index),
  }
}

export type LessonFlow = ReturnType<typeof useLessonFlow>
