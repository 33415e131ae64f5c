import type { StepKind } from '@tuvo/lessons'
import { joinClasses } from '@tuvo/ui'
import type { ComponentType } from 'react'
import { isGame } from '../games'
import { HeadSlot } from '../kit/HeadInfo'
import { Spark } from '../kit/Spark'
import type { GameKind } from '../kit/types'
import { hasVerdictSlot } from '../kit/verdict'
import { ListenTool } from './listen/ListenTool'
import { PadTool } from './pad/PadTool'
import { ComposeTool } from './tools/ComposeTool'
import { BodyTool, ClassTool, ReadTool } from './tools/DoingTools'
import { DictationSetTool, DictationTool, HomeGameTool } from './tools/EarTools'
import { ExampleTool } from './tools/ExampleTool'
import { GameTool } from './tools/GameTool'
import { useScrollMoreHint } from './useScrollMoreHint'
import { type Scene, type StepSceneProps, useStepScene } from './useStepScene'
import { VerdictLine } from './VerdictLine'
// Imported first, so that the stylesheets of a game's parts can override it.
import '../kit/game-area.css'
import '../kit/kit.css'
import './step.css'

const tools: Record<Exclude<StepKind, GameKind>, ComponentType<{ scene: Scene }>> = {
  listen: ListenTool,
  pad: PadTool,
  body: BodyTool,
  class: ClassTool,
  read: ReadTool,
  grid: ComposeTool,
  dizek: ComposeTool,
  dictation: DictationTool,
  dictation_set: DictationSetTool,
  home_game: HomeGameTool,
  example: ExampleTool,
}

/** One step of a lesson. The player mounts it anew for every step. */
export function StepScene(props: StepSceneProps) {
  const scene = useStepScene(props)
  const { kind, task, step, info, fx, verdicts } = scene
  const scrollMore = useScrollMoreHint()
  const hasVerdict = hasVerdictSlot(step)
  const Tool = isGame(kind) ? GameTool : tools[kind]
  const hasGame = task?.game !== undefined && isGame(task.game.kind)
  return (
    <div
      ref={scrollMore}
      className={joinClasses('step-scroll', hasGame && 'has-game')}
      data-scroll
      data-testid="yol-scene"
    >
      {(info || hasVerdict) && (
        <div className="step-bar">
          {info && <HeadSlot slot="tools">{info}</HeadSlot>}
          {hasVerdict && (
            <HeadSlot slot="verdict">
              <VerdictLine verdict={verdicts.verdict} />
            </HeadSlot>
          )}
        </div>
      )}
      <div className="step" data-kind={kind}>
        <Tool scene={scene} />
      </div>
      {fx?.kind === 'good' && <Spark key={fx.n} />}
    </div>
  )
}
