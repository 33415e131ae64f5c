import { useTranslation } from 'react-i18next'
import { MiniPad } from '../../kit/MiniPad'
import { TargetStrip } from '../../kit/strips'
import { HelpZone } from '../tools/HelpZone'
import { PlayButton } from '../tools/PlayButton'
import { useHelp } from '../useHelp'
import { useMelody } from '../useMelody'
import type { Scene } from '../useStepScene'
import { usePadStep } from './usePadStep'

/** A chord that shows where to begin when there is no tune to show. */
const FIRST_STONES = [1, 3, 5]

/** Pads to play on: along a row of stones, or freely. */
export function PadTool({ scene }: { scene: Scene }) {
  const { t } = useTranslation()
  const { task, env, isDone, help } = scene
  const pad = usePadStep(env, task)
  const melody = useMelody({
    env,
    melody: pad.melody,
    stepSec: env.stepSec * pad.tempoScale,
    isTouched: pad.isTouched,
  })
  useHelp(help, {
    again: () => melody.playMelody(),
    together: () => {
      if (pad.target) melody.playStones(pad.target.slice(pad.position))
      else if (pad.melody) melody.playMelody()
      else melody.playStones(FIRST_STONES)
    },
  })
  const pads = (
    <MiniPad
      again={pad.target ? 'each' : 'more'}
      rows={env.rows}
      lit={melody.litDegree}
      glow={pad.glow}
      strong={help >= 2}
      onTap={pad.tap}
    />
  )
  return (
    <>
      <div className="step-model">
        {pad.target ? (
          <TargetStrip target={pad.target} position={pad.position} />
        ) : (
          <p className="step-count" aria-live="polite" data-testid="yol-taps-left">
            {isDone ? t('yol.great') : t('yol.tapsLeft', { count: pad.tapsLeft })}
          </p>
        )}
        {pad.melody && <PlayButton melody={melody} label="yol.listenFirst" />}
      </div>
      {pad.target ? pads : <HelpZone help={help}>{pads}</HelpZone>}
    </>
  )
}
