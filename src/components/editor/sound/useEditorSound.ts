import { useEffect, useState } from 'react'
import { unlockOnFirstGesture, useSoundPlayer } from '../../../audio'
import { useEditorStore } from '../../../store/editor'
import { type EditorSound, makeEditorSound } from './editorSound'

/** The sound of the editor screen, for as long as it is shown. */
export function useEditorSound(): EditorSound {
  const player = useSoundPlayer()
  const [sound] = useState(() => makeEditorSound(player))
  useEffect(() => unlockOnFirstGesture(), [])
  useEffect(
    () =>
      useEditorStore.subscribe(({ volume }, last) => {
        if (volume !== last.volume) player.instruments?.graph.setMasterGain(volume)
      }),
    [player],
  )
  return sound
}
