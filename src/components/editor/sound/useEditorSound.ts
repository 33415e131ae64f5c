import { useEffect, useState } from 'react'
import { unlockOnFirstGesture, useSoundPlayer } from '../../../audio'
import { currentVolume } from '../../../audio/volume'
import { useEditorStore } from '../../../store/editor'
import { type EditorSound, makeEditorSound } from './editorSound'

const WARM_UP_MS = 300

/** The sound of the editor screen, for as long as it is shown. */
export function useEditorSound(): EditorSound {
  const player = useSoundPlayer()
  const [sound] = useState(() => makeEditorSound(player))
  useEffect(() => unlockOnFirstGesture(), [])
  // Opening the device's sound takes time that the first touch doesn't have.
  useEffect(() => {
    const timer = setTimeout(() => player.instruments, WARM_UP_MS)
    return () => clearTimeout(timer)
  }, [player])
  useEffect(() => {
    player.mute(useEditorStore.getState().volume === 0)
    return useEditorStore.subscribe(({ volume }, last) => {
      if (volume === last.volume) return
      player.mute(volume === 0)
      player.instruments?.graph.setMasterGain(currentVolume())
    })
  }, [player])
  return sound
}
