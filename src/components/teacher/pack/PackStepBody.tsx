import type { PackStep } from '@tuvo/lessons'
import type { Locale } from '@tuvo/theory'
import { Button } from '@tuvo/ui'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { PieceViewer } from '../../live/PieceViewer'
import { stepText } from './stepText'

interface PackStepBodyProps {
  step: PackStep
  language: Locale
}

/** What a step holds. An example is only read when the teacher wants to see it. */
export function PackStepBody({ step, language }: PackStepBodyProps) {
  const { t } = useTranslation()
  const [isOpen, setIsOpen] = useState(false)
  if (step.kind !== 'example')
    return (
      <p className={step.kind === 'task' ? 'g-bubble' : undefined}>{stepText(step, language, t)}</p>
    )
  return (
    <>
      <Button size="small" aria-expanded={isOpen} onClick={() => setIsOpen(!isOpen)}>
        {t(`teacher.pack.${isOpen ? 'hideExample' : 'showExample'}`)}
      </Button>
      {isOpen && <PieceViewer file={step.file} isPrimary={false} />}
    </>
  )
}
