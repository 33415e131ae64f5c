import { type PiecePlayback, type PlayMode, playPiece, type SynthVoice } from '@tuvo/dsp'
import type { SectionLetter } from '@tuvo/kiremo'
import { outputLatencyOf, type SoundPlayer } from '../../../audio'
import { useEditorStore } from '../../../store/editor'
import { isRecording, makeRecorder } from './recorder'

export interface EditorSound {
  /** Stops what plays in this mode, else starts it. */
  toggle(mode: PlayMode): void
  preview(p: number): void
  padDown(p: number): void
  padUp(p: number): void
}

const editor = useEditorStore.getState

function reportStopped(): void {
  editor().setPlaybackState({ isPlaying: false, currentPlayStep: 0 })
}

/** Plays the open piece and the pads, and writes down what the pads play while recording. */
export function makeEditorSound(player: SoundPlayer): EditorSound {
  const heldVoices = new Map<number, SynthVoice>()
  const recorder = makeRecorder()
  let playback: PiecePlayback | null = null

  const start = (mode: PlayMode) => {
    player.stop()
    const synth = player.instruments?.synth
    if (!synth) return
    const ownSection = editor().piece.current
    let shownIndex = -1
    let shownSection = ownSection
    let isOver = false
    /** While the whole piece plays, the board turns to each section, until the child turns it itself. */
    const turnTo = (section: SectionLetter) => {
      if (mode !== 'sequence' || editor().piece.current !== shownSection) return
      editor().selectSection(section)
      shownSection = section
    }
    const finish = () => {
      if (isOver) return
      isOver = true
      reportStopped()
      turnTo(ownSection)
    }
    // The piece and the click are read at every step: what the child changes is heard at once.
    const started = playPiece(synth, {
      mode,
      getPiece: () => editor().piece,
      isClickEnabled: () => editor().clickEnabled,
      onStep({ step, section, orderIndex }) {
        editor().setPlaybackState({
          currentPlayStep: step,
          currentPlaySection: section,
          currentPlayOrderIndex: orderIndex,
        })
        if (orderIndex !== shownIndex) turnTo(section)
        shownIndex = orderIndex
      },
      onEnd: finish,
    })
    playback = started
    player.onHalt(() => {
      started.stop()
      finish()
    })
    editor().setPlaybackState({
      isPlaying: true,
      playMode: mode,
      currentPlayStep: 0,
      currentPlaySection: editor().piece.current,
      currentPlayOrderIndex: 0,
    })
  }

  const record = (p: number, ctx: BaseAudioContext) => {
    const { currentTime } = ctx
    const step = playback?.scheduler.nearestStepAt(currentTime, outputLatencyOf(ctx)) ?? 0
    recorder.press(p, step, currentTime)
  }

  return {
    toggle(mode) {
      const { isPlaying, playMode } = editor()
      if (isPlaying && playMode === mode) player.stop()
      else start(mode)
    },
    preview: (p) => player.touch(p, editor().piece.pitchSystem),
    padDown(p) {
      const touches = player.instruments?.touches
      if (!touches) return
      touches.releaseVoice(heldVoices.get(p))
      heldVoices.set(p, touches.triggerPitch(p, editor().piece.pitchSystem))
      if (isRecording()) record(p, touches.graph.ctx)
    },
    padUp(p) {
      const touches = player.instruments?.touches
      if (!touches) return
      player.releaseTouch(heldVoices.get(p))
      heldVoices.delete(p)
      recorder.release(p, touches.graph.ctx.currentTime)
    },
  }
}
