import { useTranslation } from 'react-i18next'
import { MiniPad } from '../../kit/MiniPad'
import { rowForDegree } from '../../kit/stones'
import { StoneStrip } from '../../kit/strips'
import { StepDoneButton } from '../StepDoneButton'
import { useHelp } from '../useHelp'
import { useMelody } from '../useMelody'
import type { Scene } from '../useStepScene'
import { PlayButton } from './PlayButton'
import { StepSign } from './StepSign'

// Steps that happen away from the screen: only the child can say that they are done.

export function BodyTool({ scene }: { scene: Scene }) {
  const { task, env, help, isDone, ctl } = scene
  const stones = task?.play
  const melody = useMelody({ env, melody: stones })
  const playAgain = () => melody.playMelody()
  useHelp(help, { again: playAgain, together: playAgain })
  return (
    <>
      <StepSign scene={scene} />
      {stones && (
        <div className="step-model">
          <StoneStrip stones={stones} litIndex={melody.litIndex} />
          <PlayButton melody={melody} label="yol.play" glows={help >= 1} />
        </div>
      )}
      <StepDoneButton isDone={isDone} ctl={ctl} glows={help >= 1 && !stones} />
    </>
  )
}

export function ClassTool({ scene }: { scene: Scene }) {
  const { t } = useTranslation()
  const { env, help, isDone, ctl } = scene
  const tap = (degree: number) => {
    ctl.activity()
    const row = rowForDegree(env.rows, degree)
    if (row) env.audio.preview(row.p, env.system)
  }
  return (
    <>
      <div className="step-model">
        <StepSign scene={scene} />
        <p className="rv-yol-note">{t('yol.inClassNote')}</p>
      </div>
      <MiniPad again="each" rows={env.rows} onTap={tap} />
      <StepDoneButton isDone={isDone} ctl={ctl} isClass glows={help >= 1} />
    </>
  )
}

export function ReadTool({ scene }: { scene: Scene }) {
  return (
    <>
      <StepSign scene={scene} />
      <StepDoneButton isDone={scene.isDone} ctl={scene.ctl} />
    </>
  )
}
