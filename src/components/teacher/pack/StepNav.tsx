import { Button } from '@tuvo/ui'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { useDesk } from '../../../classroom/desk'
import { QUICKLY_REPEATED } from '../../../platform'
import { IkonGeri, IkonIleri } from '../../ikon'

interface StepNavProps {
  size?: 'large'
  /** Between the two buttons. */
  children?: ReactNode
  onMove?(): void
}

/** Leads through the steps of the chosen week; the desk and the board stand on the same one. */
export function StepNav({ size, children, onMove }: StepNavProps) {
  const { t } = useTranslation()
  const { pack, stepIndex, setStep } = useDesk()
  const last = (pack?.steps.length ?? 0) - 1
  const move = (index: number) => {
    onMove?.()
    setStep(index)
  }
  return (
    <>
      <Button
        {...QUICKLY_REPEATED}
        size={size}
        disabled={stepIndex <= 0}
        onClick={() => move(stepIndex - 1)}
      >
        <IkonGeri />
        {t('teacher.pack.prev')}
      </Button>
      {children}
      <Button
        {...QUICKLY_REPEATED}
        size={size}
        disabled={stepIndex >= last}
        onClick={() => move(stepIndex + 1)}
      >
        {t('teacher.pack.next')}
        <IkonIleri />
      </Button>
    </>
  )
}
