import { noteNameFor, resolveScale } from '@tuvo/theory'
import { useCallback } from 'react'
import { useUiLanguage } from '../i18n'
import { usePrefs } from './prefs'

/** Names pitches as the user reads them. Makam scales keep their own names. */
export function useNoteNamer() {
  const language = useUiLanguage()
  const chosen = usePrefs((state) => state.effective.naming)
  return useCallback(
    (pitch: number, scaleId: string, tonic?: number) => {
      const scale = resolveScale(scaleId)
      const naming = scale.kind === 'makam' ? 'makam' : chosen
      return noteNameFor(pitch, scale, naming, language, tonic)
    },
    [chosen, language],
  )
}
