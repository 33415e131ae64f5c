import { ButtonLink } from '@tuvo/ui'
import { Stand } from '@tuvo/ui/drawing/zunu'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { IkonKapat, IkonSesAcik, IkonSesKapali } from '../../components/ikon'
import { Zunu3D } from '../../components/shell/Zunu3D'
import { type Translate, useUiLanguage } from '../../i18n'
import { useYolProgress } from '../../store/yolProgress'
import { HeadInfo } from '../kit/HeadInfo'
import { idleHelpTextKey } from './pacing'
import type { LessonFlow } from './useLessonFlow'

function bubbleText(flow: LessonFlow, t: Translate): string {
  const { said, autoAdvance, helpLevel, facts } = flow
  const { hint, kind } = facts
  if (said) return said.text
  if (autoAdvance === 'advance') return t('yol.great')
  const helpKey = idleHelpTextKey(helpLevel, hint !== undefined)
  if (helpKey) return t(helpKey, { hint })
  return hint ?? t(`yol.say.${kind}`)
}

function moodOf({ isMelodyPlaying, said, autoAdvance, narration }: LessonFlow): string {
  if (isMelodyPlaying) return 'playing'
  if (said?.mood === 'happy' || autoAdvance === 'advance') return 'cheer'
  if (said?.mood === 'thinking') return 'thinking'
  return narration.playing ? 'talking' : 'idle'
}

/** Zunu with what he says. While the player can move on by itself, a tap on him stops that. */
function Mascot({ flow }: { flow: LessonFlow }) {
  const { t } = useTranslation()
  const mood = moodOf(flow)
  const picture = (
    <Stand>
      <Zunu3D size={72} mood={mood} pose={mood === 'idle' ? 'pointing' : undefined} />
    </Stand>
  )
  return (
    <div className="player-say">
      {flow.autoAdvance === 'off' ? (
        picture
      ) : (
        <button
          type="button"
          className="player-zunu"
          aria-label={t('yol.stop')}
          onClick={flow.halt}
        >
          {picture}
        </button>
      )}
      <p className="g-bubble" aria-live="polite" data-testid="yol-bubble">
        {bubbleText(flow, t)}
      </p>
    </div>
  )
}

/** Narration is in Turkish only, and so is its switch. */
function AutoReadSwitch() {
  const { t } = useTranslation()
  const { autoRead, setAutoRead } = useYolProgress()
  if (useUiLanguage() !== 'tr') return null
  const Speaker = autoRead ? IkonSesAcik : IkonSesKapali
  return (
    <label className="g-switch player-read">
      <input
        type="checkbox"
        checked={autoRead}
        onChange={(event) => setAutoRead(event.target.checked)}
      />
      <Speaker title={t('yol.autoRead')} />
    </label>
  )
}

interface PlayerHeadProps {
  flow: LessonFlow
  /** The step's card, where the step itself doesn't place it. */
  children: ReactNode
}

export function PlayerHead({ flow, children }: PlayerHeadProps) {
  const { t } = useTranslation()
  return (
    <header className="player-head">
      <ButtonLink isIcon className="player-close" href="#yol" aria-label={t('yol.toPath')}>
        <IkonKapat />
      </ButtonLink>
      <Mascot flow={flow} />
      <HeadInfo part="info" />
      <div className="player-tools">
        <HeadInfo part="tools" />
        {children}
        <AutoReadSwitch />
      </div>
    </header>
  )
}
