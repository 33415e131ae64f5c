import {
  type AudioGraph,
  openAudioGraph,
  type PiecePlayback,
  playPiece,
  resumeAudio,
  Synth,
  type SynthVoice,
} from '@tuvo/dsp'
import type { Piece } from '@tuvo/kiremo'

export interface DemoSettings {
  piece: Piece
  hasClick: boolean
  volume: number
}

/** Plays the demo and its pads on an audio context of its own. */
export class DemoPlayer {
  private settings: DemoSettings
  private instruments: { graph: AudioGraph; demo: Synth; pads: Synth } | null = null
  private playback: PiecePlayback | null = null
  private readonly heldVoices = new Map<number, SynthVoice>()

  constructor(settings: DemoSettings) {
    this.settings = settings
  }

  /** A playing demo takes the new settings at its next step. */
  change(settings: DemoSettings): void {
    this.settings = settings
    this.instruments?.graph.setMasterGain(settings.volume)
  }

  /** Answers whether there is sound to play with. */
  play(onStep: (step: number) => void, onEnd: () => void): boolean {
    const synth = this.take()?.demo
    if (!synth) return false
    this.playback = playPiece(synth, {
      mode: 'sequence',
      getPiece: () => this.settings.piece,
      isClickEnabled: () => this.settings.hasClick,
      onStep: ({ step }) => onStep(step),
      onEnd,
    })
    return true
  }

  stop(): void {
    this.playback?.stop()
    this.playback = null
  }

  holdPad(p: number): void {
    this.releasePad(p)
    const voice = this.take()?.pads.triggerPitch(p, this.settings.piece.pitchSystem)
    if (voice) this.heldVoices.set(p, voice)
  }

  releasePad(p: number): void {
    this.instruments?.pads.releaseVoice(this.heldVoices.get(p))
    this.heldVoices.delete(p)
  }

  leave(): void {
    this.stop()
    this.instruments?.pads.releaseAll()
    this.heldVoices.clear()
  }

  private take() {
    const graph = this.instruments?.graph ?? openAudioGraph()
    if (!graph) return null
    resumeAudio(graph)
    if (!this.instruments) {
      graph.setMasterGain(this.settings.volume)
      this.instruments = { graph, demo: new Synth(graph), pads: new Synth(graph) }
    }
    return this.instruments
  }
}
