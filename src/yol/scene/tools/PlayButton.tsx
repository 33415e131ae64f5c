import { Button, joinClasses } from '@tuvo/ui'
import { useTranslation } from 'react-i18next'
import { unlockAudio } from '../../../audio'
import { IkonOynat } from '../../../components/ikon'
import type { TextKey } from '../../../i18n'
import type { Melody } from '../useMelody'

interface PlayButtonProps {
  melody: Melody
  label: TextKey
  /** What stands there at other times. */
  otherLabel?: TextKey
  size?: 'large'
  isPrimary?: boolean
  glows?: boolean
  disabled?: boolean
}

/** Plays the step's tune. */
export function PlayButton(props: PlayButtonProps) {
  const { melody, label, otherLabel, size, isPrimary, glows, disabled } = props
  const { t } = useTranslation()
  const play = () => {
    unlockAudio()
    melody.playMelody()
  }
  return (
    <Button
      size={size}
      isPrimary={isPrimary}
      className={joinClasses(glows && 'rv-yol-glow')}
      disabled={melody.isPlaying || disabled}
      data-testid="yol-play"
      otherWords={otherLabel && t(otherLabel)}
      onClick={play}
    >
      <IkonOynat />
      <span>{t(label)}</span>
    </Button>
  )
}
