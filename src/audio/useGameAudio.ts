import { isAudioRunning, playPiece, stepSecondsFor } from '@tuvo/dsp'
import type { Piece } from '@tuvo/kiremo'
import type { PitchSystemId } from '@tuvo/theory'
import { useState } from 'react'
import { lengthOf, PLAY_LEAD_SEC, type SoundPlayer } from './player'
import { AUDIO_WAIT_MS, unlockAudio, waitForAudioRunning } from './unlock'
import { useSoundPlayer } from './useSoundPlayer'

export interface PitchItem {
  p: number
  /** Seconds from the beginning of the list. */
  offsetSec: number
  durationSec: number
}

export interface PlayPitchesCallbacks {
  onStep?: (index: number) => void
  onEnd?: (heard: boolean) => void
}

/** Every new play replaces the one before, which then reports nothing. */
export interface GameAudio {
  playPitches(items: PitchItem[], system: PitchSystemId, callbacks?: PlayPitchesCallbacks): void
  /** Plays the piece's current section once, with the click. */
  playPieceOnce(piece: Piece, onEnd?: (heard: boolean) => void): void
  preview(p: number, system: PitchSystemId): void
  stop(): void
}

function makeGameAudio(player: SoundPlayer): GameAudio {
  return {
    playPitches(items, system, { onStep, onEnd } = {}) {
      const sounds = items.map(({ p, offsetSec, durationSec }) => ({
        p,
        at: offsetSec,
        dur: durationSec,
      }))
      const total = lengthOf(sounds)
      const graph = unlockAudio()
      const isRunning = graph !== null && isAudioRunning(graph.ctx)
      const waitSec = graph && !isRunning ? AUDIO_WAIT_MS / 1000 : 0
      const guard = player.watch(PLAY_LEAD_SEC + total + waitSec, onEnd)
      const begin = () => {
        player.begin()
        player.sound(sounds, system, onStep)
        player.at(total, guard.end)
      }
      if (!player.instruments) guard.fail()
      else if (isRunning) begin()
      else
        waitForAudioRunning(graph).then((runs) => {
          if (!player.isCurrent(guard)) return
          if (runs) begin()
          else guard.fail()
        })
    },
    playPieceOnce(piece, onEnd) {
      const guard = player.watch(piece.time.cycleSteps * stepSecondsFor(piece) + 0.1, onEnd)
      const synth = player.instruments?.synth
      if (!synth) return guard.fail()
      const playback = playPiece(synth, { mode: 'once', getPiece: () => piece, onEnd: guard.end })
      player.onHalt(playback.stop)
    },
    preview: (p, system) => player.touch(p, system),
    stop: () => player.stop(),
  }
}

/**
 * The sound of a lesson step, a game or a viewer. A screen that must answer while a tune plays
 * takes a second one for its answers: they would stop the tune otherwise.
 */
export function useGameAudio(): GameAudio {
  const player = useSoundPlayer()
  const [audio] = useState(() => makeGameAudio(player))
  return audio
}
