import { joinClasses } from '@tuvo/ui'
import { memo, useEffect, useMemo } from 'react'
import { useEditorStore } from '../../store/editor'
import { HeadInfoProvider, useWideHeader } from '../kit/HeadInfo'
import { hasVerdictSlot } from '../kit/verdict'
import { StepScene } from '../scene/StepScene'
import { scheduleBottomBarCheck } from './bottomBar'
import { KeptScenes } from './KeptScenes'
import { PlayerFoot } from './PlayerFoot'
import { PlayerHead } from './PlayerHead'
import './player.css'
import { StepCard } from './StepCard'
import { useKeptPlace } from './useKeptPlace'
import { type LessonRun, useLessonFlow } from './useLessonFlow'
import { useStepTimeTracker } from './useStepTimeTracker'
import { useWayBack } from './useWayBack'

/** Memoised, because every touch renders the player anew, to restart the wait for help. */
const Scene = memo(StepScene)

/** One step of the lesson: Zunu and what he says, the step itself, and the way on. */
export function StepScreen(run: LessonRun) {
  const { pack } = run
  const flow = useLessonFlow(run)
  const { position, index, step, facts, narration, helpLevel } = flow
  const isWide = useWideHeader()
  const isWonGame = flow.isDone && step.kind === 'task' && step.game !== undefined
  const showPatterns = useEditorStore((state) => state.showPatterns)
  // A step that a class plays isn't recorded on the child's own path.
  const ownWeek = run.backTo ? undefined : pack.week
  useKeptPlace(ownWeek, position, run.isHomework)
  useStepTimeTracker(ownWeek, index)
  const wayBack = useWayBack(flow, run)
  useEffect(() => scheduleBottomBarCheck(`hafta-${pack.week}/${index + 1}`), [pack.week, index])

  // The key makes a new card for every step: else a note that was opened would stay open.
  const card = useMemo(
    () => <StepCard key={index} step={step} narration={narration} />,
    [index, step, narration],
  )
  return (
    <HeadInfoProvider>
      <main
        className={joinClasses('rv-page-shell rv-yol-lesson player', showPatterns && 'pat')}
        data-kind={facts.kind}
        data-help={helpLevel}
        data-verdict={hasVerdictSlot(step)}
        data-called={wayBack.isCalled}
        data-advances={flow.autoAdvance === 'advance'}
        data-testid="yol-player"
        onPointerUpCapture={flow.noteActivity}
        onKeyDownCapture={flow.noteActivity}
      >
        <PlayerHead flow={flow} backTo={run.backTo}>
          {!isWide && card}
        </PlayerHead>
        <div className="player-step">
          <KeptScenes position={position} isKept={isWonGame}>
            <Scene
              pack={pack}
              week={pack.week}
              index={index}
              step={step}
              isDone={flow.isDone}
              ctl={flow.ctl}
              autoPlayMs={flow.autoPlayMs}
              help={helpLevel}
              fx={flow.fx}
              narrating={narration.narrating}
              info={isWide ? card : undefined}
              isGuest={run.backTo !== undefined}
            />
          </KeptScenes>
        </div>
        <PlayerFoot flow={flow} run={run} wayBack={wayBack} />
      </main>
    </HeadInfoProvider>
  )
}
