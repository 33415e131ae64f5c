import { joinClasses } from '@tuvo/ui'
import { iconKeyFor, SahneIkon } from '../SahneIkon'
import type { Scene } from '../useStepScene'

/** What the step is about, as a picture. Home is the red stone, as on Zunu's chest. */
export function StepSign({ scene: { task, kind } }: { scene: Scene }) {
  const isHome = iconKeyFor(task?.icon, kind) === 'ev'
  return (
    <span className={joinClasses('step-sign', isHome && 'is-home')}>
      <SahneIkon icon={task?.icon} kind={kind} />
    </span>
  )
}
