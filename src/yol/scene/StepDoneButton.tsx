import { Button, joinClasses } from '@tuvo/ui'
import { useTranslation } from 'react-i18next'
import { IkonOnay } from '../../components/ikon'
import type { StepCtl } from '../kit/types'

interface StepDoneButtonProps {
  isDone: boolean
  ctl: StepCtl
  /** "We did it": for what the whole class does. */
  isClass?: boolean
  glows?: boolean
}

/** For steps of which only the child knows when they are done. */
export function StepDoneButton({ isDone, ctl, isClass, glows }: StepDoneButtonProps) {
  const { t } = useTranslation()
  return (
    <Button
      size="large"
      isPrimary={!isDone}
      className={joinClasses(glows && 'rv-yol-glow')}
      aria-pressed={isDone}
      data-testid="yol-step-done"
      onClick={ctl.done}
    >
      {isDone && <IkonOnay />}
      {t(isClass ? 'yol.stepDoneClass' : 'yol.stepDone')}
    </Button>
  )
}
