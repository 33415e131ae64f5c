import { Button, joinClasses } from '@tuvo/ui'
import { useTranslation } from 'react-i18next'
import { unlockAudio } from '../../../audio'
import { IkonOynat } from '../../../components/ikon'
import type { Scene } from '../useStepScene'

interface PlayButtonProps {
  scene: Scene
  label: string
  size?: 'large'
  isPrimary?: boolean
  glows?: boolean
}

/** Plays the step's tune. */
export function PlayButton({ scene, label, size, isPrimary, glows }: PlayButtonProps) {
  const { t } = useTranslation()
  const { melody, kind, task } = scene
  const play = () => {
    unlockAudio()
    melody.playMelody(kind === 'listen' && !task?.ask)
  }
  return (
    <Button
      size={size}
      isPrimary={isPrimary}
      className={joinClasses(glows && 'rv-yol-glow')}
      disabled={melody.isPlaying}
      data-testid="yol-play"
      onClick={play}
    >
      <IkonOynat />
      <span>{t(label)}</span>
    </Button>
  )
}
