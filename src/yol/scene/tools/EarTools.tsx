import { isDictationCheck } from '@tuvo/lessons'
import { buttonClass, joinClasses } from '@tuvo/ui'
import { useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { lessonReturnQuery } from '../../../address'
import type { TextKey } from '../../../i18n'
import { EmbeddedDictation } from '../embedded/EmbeddedDictation'
import { EmbeddedHomeGame } from '../embedded/EmbeddedHomeGame'
import { readPercentText } from '../embedded/scores'
import { useEmbeddedScores } from '../embedded/useEmbeddedScores'
import { StepDoneButton } from '../StepDoneButton'
import { useHelp } from '../useHelp'
import type { Scene } from '../useStepScene'
import { GameRoom } from './GameRoom'
import { StepSign } from './StepSign'

/**
 * The properties of the element around an embedded game, whose answers count for the step. After an
 * answer Zunu's help points to what glows, until the next touch.
 */
function useScoredBlock({ step, env, verdicts, help }: Scene, retryText: TextKey) {
  const { t } = useTranslation()
  const block = useRef<HTMLDivElement>(null)
  useEmbeddedScores(block, step, {
    onAnswer: (feedback) => {
      env.ctl.helpWith(t('ek.help.generic'))
      if (feedback === 'retry') return env.onNo(t(retryText))
      env.ctl.feedback('good')
      verdicts.showVerdict('ok', t('yol.great'))
    },
    onReached: env.onOk,
    onBelow: () => env.onNo(t('yol.moreListening')),
  })
  return {
    ref: block,
    className: 'step-embedded',
    'data-help': help || undefined,
    onClickCapture: () => env.ctl.helpWith(),
  }
}

/** Plays the question again, unless it has been answered. */
function pressListenButton(block: HTMLElement | null): void {
  if (!block || readPercentText(block)) return
  block.querySelector<HTMLButtonElement>('[data-testid="dictation-listen"]')?.click()
}

export function DictationTool({ scene }: { scene: Scene }) {
  const { task, help, isDone, ctl } = scene
  const block = useScoredBlock(scene, 'ek.feedback.retry')
  useHelp(help, { again: () => pressListenButton(block.ref.current) })
  const touch = () => {
    block.onClickCapture()
    // The embedded game's buttons play tunes, and can't stop the narration themselves.
    ctl.silenceReader()
  }
  const isCounted = task?.check !== undefined && isDictationCheck(task.check)
  return (
    <>
      <div {...block} onClickCapture={touch}>
        <EmbeddedDictation isDone={isDone} />
      </div>
      {!isCounted && <StepDoneButton isDone={isDone} ctl={ctl} />}
    </>
  )
}

export function HomeGameTool({ scene }: { scene: Scene }) {
  const { t } = useTranslation()
  const { step, isDone } = scene
  const block = useScoredBlock(scene, 'yol.homeAgain')
  if (step.kind !== 'home_game') return null
  return (
    <>
      <p className="rv-yol-note">{t('yol.homeGame', { rounds: step.rounds })}</p>
      <GameRoom>
        <div {...block}>
          <EmbeddedHomeGame isDone={isDone} />
        </div>
      </GameRoom>
    </>
  )
}

/** A dictation set is played on the dictation screen, which leads back here. */
export function DictationSetTool({ scene }: { scene: Scene }) {
  const { t } = useTranslation()
  const { week, index, help, isDone, ctl } = scene
  return (
    <>
      <StepSign scene={scene} />
      <a
        className={joinClasses(
          buttonClass({ isPrimary: true, size: 'large' }),
          help >= 1 && 'rv-yol-glow',
        )}
        href={`#dikte${lessonReturnQuery(week, index)}`}
        onClick={ctl.done}
      >
        {t('yol.openDictation')}
      </a>
      <StepDoneButton isDone={isDone} ctl={ctl} />
    </>
  )
}
