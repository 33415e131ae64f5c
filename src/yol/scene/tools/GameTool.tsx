import type { GameSpec } from '@tuvo/lessons'
import { type ComponentType, Suspense } from 'react'
import { useUiLanguage } from '../../../i18n'
import type { GameKind, GameProps } from '../../kit/types'
import { games } from '../gameTable'
import { StepDoneButton } from '../StepDoneButton'
import type { Scene } from '../useStepScene'
import { GameRoom } from './GameRoom'
import { StepSign } from './StepSign'

const notBuilt = {
  tr: 'Bu oyun henüz yapılmadı. Şimdilik geçebilirsin.',
  en: 'This game has not been built yet. You can go past it for now.',
}

/** The table gives each kind the game that takes its configuration; types can't follow that. */
const gameFor = (spec: GameSpec) =>
  games[spec.kind] as ComponentType<GameProps<GameKind>> | undefined

/** The game of a step. One that isn't there yet says so and lets the child go on. */
export function GameTool({ scene }: { scene: Scene }) {
  const language = useUiLanguage()
  const { task, env, week, pack, isDone, ctl } = scene
  if (!task?.game) return null
  const Game = gameFor(task.game)
  if (Game)
    return (
      <GameRoom>
        <Suspense>
          <Game env={env} config={task.game} play={task.play ?? []} week={week} pack={pack} />
        </Suspense>
      </GameRoom>
    )
  return (
    <>
      <StepSign scene={scene} />
      <p className="rv-yol-note">{notBuilt[language]}</p>
      <StepDoneButton isDone={isDone} ctl={ctl} />
    </>
  )
}
