import { isGridCheck } from '@tuvo/lessons'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useEditorStore } from '../../../store/editor'
import {
  chainKeyFor,
  guestLessonId,
  lessonIdFor,
  needsEditFromPrevious,
} from '../../compose/drafts'
import { InlineEditor } from '../../compose/InlineEditor'
import { missingIn } from '../../compose/judge'
import { MissingPicture } from '../../compose/MissingPicture'
import { checkMissingMessage, type MissingRule } from '../../compose/rules'
import { StoneStrip } from '../../kit/strips'
import { StepDoneButton } from '../StepDoneButton'
import { useHelp } from '../useHelp'
import { useMelody } from '../useMelody'
import type { Scene } from '../useStepScene'
import { HelpZone } from './HelpZone'
import { PlayButton } from './PlayButton'

/** A piece to write, with stones or over the staff. */
export function ComposeTool({ scene }: { scene: Scene }) {
  const { t } = useTranslation()
  /** While the child's own piece plays, the model can't. */
  const [isOwnPlaying, setIsOwnPlaying] = useState(false)
  const { pack, week, index, task, kind, help, isDone, ctl, env, isGuest } = scene
  const melody = useMelody({ env, melody: task?.play })
  const playModel = () => melody.playMelody()
  const check = task?.check && isGridCheck(task.check) ? task.check : undefined
  /** Where there is no model, Zunu shows a tune that has what this one misses. */
  const showMissing = () => {
    const missing = check && missingIn(useEditorStore.getState().piece, check)
    if (!missing) return
    ctl.say(t('ek.help.together'), 'idle', <MissingPicture missing={missing} check={check} />)
  }
  useHelp(help, { again: playModel, together: task?.play ? playModel : showMissing })
  const lessonId = isGuest ? guestLessonId(week, index) : lessonIdFor(week, task?.homework === true)
  const sayMissing = (rule: MissingRule) => {
    if (!check) return
    const { key, values } = checkMissingMessage(rule, check)
    env.onNo(t(key, values), <MissingPicture missing={rule} check={check} />)
  }
  const followOwn = (isPlaying: boolean) => {
    setIsOwnPlaying(isPlaying)
    if (isPlaying) ctl.silenceReader()
    ctl.playing(isPlaying)
  }
  return (
    <>
      {task?.play && (
        <div className="step-model model-row">
          <StoneStrip stones={task.play} litIndex={melody.litIndex} />
          <PlayButton melody={melody} label="yol.listenFirst" disabled={isOwnPlaying} />
        </div>
      )}
      <HelpZone help={help}>
        <InlineEditor
          pack={pack}
          view={kind === 'dizek' ? 'staff' : 'grid'}
          lessonId={lessonId}
          sessionKey={chainKeyFor(lessonId, check?.fresh === true, index)}
          check={check}
          mustEdit={check !== undefined && needsEditFromPrevious(pack.steps, index)}
          isDone={isDone}
          isWaiting={melody.isPlaying}
          onPlaying={followOwn}
          onPassed={env.onOk}
          onMissing={sayMissing}
        />
      </HelpZone>
      {!check && <StepDoneButton isDone={isDone} ctl={ctl} />}
    </>
  )
}
