import { useTranslation } from 'react-i18next'
import { MiniPad } from '../../kit/MiniPad'
import { TargetStrip } from '../../kit/strips'
import { HelpZone } from '../tools/HelpZone'
import { PlayButton } from '../tools/PlayButton'
import type { Scene } from '../useStepScene'

/** Pads to play on: along a row of stones, or freely. */
export function PadTool({ scene }: { scene: Scene }) {
  const { t } = useTranslation()
  const { pad, melody, env, isDone, help, stones } = scene
  const pads = (
    <MiniPad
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
        {stones && <PlayButton scene={scene} label="yol.listenFirst" />}
      </div>
      {pad.target ? pads : <HelpZone help={help}>{pads}</HelpZone>}
    </>
  )
}
