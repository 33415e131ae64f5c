import type { GameNote } from '@tuvo/lessons'
import type { PitchRow, PitchSystemId } from '@tuvo/theory'
import { useCallback, useState } from 'react'
import type { GameAudio } from '../../audio'
import { rowForDegree, stonesToPitchItems } from './stones'

/** Plays stones through their pitches and names the one that sounds now. */
export function useLitMelody(audio: GameAudio, rows: PitchRow[], system: PitchSystemId) {
  const [litIndex, setLitIndex] = useState(-1)
  const play = useCallback(
    (stones: GameNote[], stepSec: number, onEnd: (heard: boolean) => void) => {
      const pitchOf = (degree: number) => rowForDegree(rows, degree)?.p
      const { items, noteOf } = stonesToPitchItems(stones, pitchOf, stepSec)
      audio.playPitches(items, system, {
        onStep: (n) => setLitIndex(noteOf[n] ?? -1),
        onEnd: (heard) => {
          setLitIndex(-1)
          onEnd(heard)
        },
      })
    },
    [audio, rows, system],
  )
  return { litIndex, play }
}
