import { SahneIkon } from '../../../components/ikon'
import type { Scene } from '../useStepScene'

/** What the step is about, as a picture. */
export function StepSign({ scene }: { scene: Scene }) {
  return (
    <span className="step-sign">
      <SahneIkon icon={scene.task?.icon} kind={scene.kind} />
    </span>
  )
}
