import { joinClasses } from '@tuvo/ui'
import { SilenceNote } from '../../kit/SilenceNote'
import { StoneStrip } from '../../kit/strips'
import { TapToHearNote } from '../../kit/TapToHearNote'
import { useStable } from '../../kit/useStable'
import { PlayButton } from '../tools/PlayButton'
import { StepSign } from '../tools/StepSign'
import { useHelp } from '../useHelp'
import { useMelody } from '../useMelody'
import type { Scene } from '../useStepScene'
import { AskOptions } from './AskOptions'
import { useAsk } from './useAsk'

/** A tune to hear, and perhaps a question about it. */
export function ListenTool({ scene }: { scene: Scene }) {
  const { task, env, verdicts, isDone, help } = scene
  const stones = task?.play
  const isTask = !task?.ask
  const melody = useMelody({
    env,
    melody: stones,
    isTask,
    onHeard: () => {
      if (task?.ask) ask.reveal()
    },
  })
  const ask = useAsk({
    task,
    melody: stones,
    env,
    isLocked: melody.isPlaying || isDone,
    onAgain: useStable(() => {
      verdicts.clearVerdict()
      // Unless the child has started it already.
      if (!melody.isPlaying) melody.playMelody(false)
    }),
  })
  useHelp(help, {
    again: () => melody.playMelody(false),
    together: () => melody.playMelody(),
  })
  // The stones would tell the answer.
  const showsStones = stones && (isDone || (isTask && melody.isPlaying))
  const isAgain = isDone || ask.isRevealed
  return (
    <>
      <div className={joinClasses('listen-tune', isTask && 'is-all')}>
        <div className={joinClasses('step-model', showsStones && task?.ask && 'model-row')}>
          {showsStones ? (
            <StoneStrip stones={stones} litIndex={melody.litIndex} />
          ) : (
            <StepSign scene={scene} />
          )}
          <PlayButton
            melody={melody}
            size="large"
            isPrimary={!isAgain}
            label={isAgain ? 'yol.playAgain' : 'yol.play'}
            otherLabel={isAgain ? 'yol.play' : 'yol.playAgain'}
            glows={melody.needsTap || (help >= 1 && !ask.isRevealed)}
          />
        </div>
        <SilenceNote note={melody.hearingNote} />
        {melody.needsTap && <TapToHearNote />}
      </div>
      <AskOptions scene={scene} ask={ask} isPlaying={melody.isPlaying} />
    </>
  )
}
