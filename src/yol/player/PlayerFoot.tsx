import { Button, joinClasses } from '@tuvo/ui'
import { type ReactNode, useEffect, useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { IkonDur, IkonGeri, IkonIleri } from '../../components/ikon'
import type { TextKey } from '../../i18n'
import { QUICKLY_REPEATED } from '../../platform'
import { useYolProgress } from '../../store/yolProgress'
import { HeadInfo } from '../kit/HeadInfo'
import { BOTTOM_BAR } from '../kit/roomBelow'
import { isLastStep } from '../kit/steps'
import type { LessonFlow, LessonRun } from './useLessonFlow'
import type { WayBack } from './useWayBack'

interface ProgressProps {
  flow: LessonFlow
  run: LessonRun
  children: ReactNode
}

/** How far the lesson has come: a peg for every step. */
function Progress({ flow, run, children }: ProgressProps) {
  const { t } = useTranslation()
  const { position, doneSteps } = flow
  const { pack, steps, firstIndex, backTo } = run
  // In a live lesson the number is the one that the teacher sees.
  const where = backTo
    ? { n: firstIndex + 1, total: pack.steps.length }
    : { n: position + 1, total: steps.length }
  const stepNo = useRef<HTMLHeadingElement>(null)

  // The focus lets screen readers say which step has come.
  // biome-ignore lint/correctness/useExhaustiveDependencies: every new position takes the focus
  useEffect(() => stepNo.current?.focus({ preventScroll: true }), [position])

  return (
    <div className="player-where">
      <HeadInfo part="verdict" />
      {!backTo && (
        <span className="g-pegs" aria-hidden="true">
          {steps.map((_, at) => (
            <i
              key={at}
              className={joinClasses(
                doneSteps?.includes(firstIndex + at) && 'is-done',
                at === position && 'is-now',
              )}
            />
          ))}
        </span>
      )}
      <div className="player-count">
        <h1 ref={stepNo} tabIndex={-1} data-testid="yol-step-no">
          {t('yol.stepNo', where)}
        </h1>
        {children}
      </div>
    </div>
  )
}

function nextKey({ position }: LessonFlow, { steps, isHomework, backTo }: LessonRun): TextKey {
  if (backTo) return 'live.run.back'
  if (!isLastStep(position, steps.length)) return 'yol.next'
  return isHomework ? 'yol.homework.finish' : 'yol.finish'
}

interface PlayerFootProps extends Omit<ProgressProps, 'children'> {
  wayBack: WayBack
}

/** The way back and the way on. The way on rises when the step is done. */
export function PlayerFoot({ flow, run, wayBack }: PlayerFootProps) {
  const { t } = useTranslation()
  const unlockAll = useYolProgress(({ progress }) => progress.unlockAll)
  const { position, isDone, autoAdvance, ctl, advance } = flow
  const { isCalled, isFree } = wayBack
  const goOn = () => {
    if (isFree && !isDone) window.location.hash = run.backTo ?? ''
    else if (isDone || unlockAll) advance()
    else ctl.say(t('yol.doStepFirst'))
  }
  const skip = () => {
    flow.markDone()
    advance()
  }
  return (
    <footer className={`player-foot ${BOTTOM_BAR}`}>
      {position > 0 ? (
        <Button className="player-back" {...QUICKLY_REPEATED} onClick={flow.goBack}>
          <IkonGeri />
          <span>{t('yol.prev')}</span>
        </Button>
      ) : (
        <span className="player-back" />
      )}
      <Progress flow={flow} run={run}>
        {unlockAll && !isDone && (
          <Button isQuiet size="small" onClick={skip}>
            {t('yol.skip')}
          </Button>
        )}
      </Progress>
      <div className="player-on">
        {autoAdvance === 'advance' && (
          <Button size="small" onClick={flow.toggleHalt}>
            <IkonDur />
            <span>{t('yol.stop')}</span>
          </Button>
        )}
        <Button
          className="player-next"
          {...QUICKLY_REPEATED}
          isPrimary={isDone || isCalled}
          aria-disabled={!isDone && !unlockAll && !isFree}
          data-testid="yol-next"
          onClick={goOn}
        >
          <span>{t(nextKey(flow, run))}</span>
          <IkonIleri />
        </Button>
      </div>
    </footer>
  )
}
