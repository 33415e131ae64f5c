import type { PlayMode } from '@tuvo/dsp'
import { Button, joinClasses } from '@tuvo/ui'
import { useTranslation } from 'react-i18next'
import type { TextKey } from '../../../i18n'
import { useEditorStore } from '../../../store/editor'
import { IkonDur, IkonOynat } from '../../ikon'

interface PlayButtonProps {
  mode: PlayMode
  /** The texts while it can start and while it can stop. */
  play: TextKey
  stop: TextKey
  isPrimary?: boolean
  className: string
  onToggle: () => void
}

/** Starts and stops one way of playing; while the other plays, it starts its own. */
export function PlayButton({ mode, play, stop, isPrimary, className, onToggle }: PlayButtonProps) {
  const { t } = useTranslation()
  const isOn = useEditorStore((state) => state.isPlaying && state.playMode === mode)
  const text = t(isOn ? stop : play)
  return (
    <Button
      isPrimary={isPrimary}
      size={isPrimary ? undefined : 'small'}
      className={joinClasses(className, isOn && 'is-pressed')}
      aria-label={text}
      onClick={onToggle}
    >
      {isOn ? <IkonDur /> : <IkonOynat />} <span>{text}</span>
    </Button>
  )
}
