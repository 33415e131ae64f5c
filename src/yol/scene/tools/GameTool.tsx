import { Suspense } from 'react'
import { useUiLanguage } from '../../../i18n'
import { isGameBuilt, renderGame } from '../gameTable'
import { StepDoneButton } from '../StepDoneButton'
import type { Scene } from '../useStepScene'
import { StepSign } from './StepSign'

const notBuilt = {
  tr: 'Bu oyun henüz yapılmadı. Şimdilik geçebilirsin.',
  en: 'This game has not been built yet. You can go past it for now.',
}

/** The game of a step. One that isn't there yet says so and lets the child go on. */
export function GameTool({ scene }: { scene: Scene }) {
  const language = useUiLanguage()
  const { task, env, week, pack, isDone, ctl } = scene
  if (!task?.game) return null
  if (isGameBuilt(task.game))
    return <Suspense>{renderGame(task.game, { env, play: task.play, week, pack })}</Suspense>
  return (
    <>
      <StepSign scene={scene} />
      <p className="rv-yol-note">{notBuilt[language]}</p>
      <StepDoneButton isDone={isDone} ctl={ctl} />
    </>
  )
}
