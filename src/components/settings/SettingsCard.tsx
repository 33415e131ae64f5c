import { joinClasses } from '@tuvo/ui'
import type { ReactNode } from 'react'

interface SettingsCardProps {
  /** Names the heading, for the group of buttons below it. */
  headingId?: string
  title: string
  hint?: string
  className?: string
  testId?: string
  children?: ReactNode
}

/** One field of the settings sheet. */
export function SettingsCard(props: SettingsCardProps) {
  const { headingId, title, hint, className, testId, children } = props
  return (
    <section className={joinClasses('settings-card', className)} data-testid={testId}>
      <h2 id={headingId}>{title}</h2>
      {hint && <p className="g-hint">{hint}</p>}
      {children}
    </section>
  )
}
