import { joinClasses } from '@tuvo/ui'
import { useTranslation } from 'react-i18next'
import { StoneStrip } from '../../kit/strips'
import { TapToHearNote } from '../../kit/TapToHearNote'
import { PlayButton } from '../tools/PlayButton'
import { StepSign } from '../tools/StepSign'
import type { Scene } from '../useStepScene'
import { AskOptions } from './AskOptions'

const audioNotes = { retry: 'yol.audioRetry', skipped: 'yol.audioSkipped' } as const

/** A tune to hear, and perhaps a question about it. */
export function ListenTool({ scene }: { scene: Scene }) {
  const { t } = useTranslation()
  const { stones, melody, task, ask, isDone, help } = scene
  // The stones would tell the answer.
  const showsStones = stones && (isDone || (!task?.ask && melody.isPlaying))
  const isAgain = isDone || ask.isRevealed
  return (
    <>
      <div className={joinClasses('step-model', showsStones && task?.ask && 'model-row')}>
        {showsStones ? (
          <StoneStrip stones={stones} litIndex={melody.litIndex} />
        ) : (
          <StepSign scene={scene} />
        )}
        <PlayButton
          scene={scene}
          size="large"
          isPrimary={!isAgain}
          label={isAgain ? 'yol.playAgain' : 'yol.play'}
          glows={melody.needsTap || (help >= 1 && !ask.isRevealed)}
        />
      </div>
      {melody.audioNote && (
        <p className="rv-yol-note" role="status" data-state={melody.audioNote}>
          {t(audioNotes[melody.audioNote])}
        </p>
      )}
      {melody.needsTap && <TapToHearNote />}
      <AskOptions scene={scene} />
    </>
  )
}
