import { createPiece, type Piece, timeline } from '@tuvo/kiremo'
import { describe, expect, it, vi } from 'vitest'
import { connectInRow } from './connect'
import { CEILING_GAIN, createAudioGraph, DEFAULT_VOLUME } from './graph'
import { renderPieceAudio } from './render'
import { Synth } from './synth'
import { stepSecondsFor } from './timing'
import { NOTE_GATE, VOICE_PEAK_GAIN } from './voice'

const RATE = 44100

type Act = (synth: Synth, ctx: OfflineAudioContext) => void

/** What a synthesiser sounds, before the limiter: `later` holds what happens at which second. */
async function record(seconds: number, act: Act, later: [second: number, act: Act][] = []) {
  const ctx = new OfflineAudioContext(1, Math.round(seconds * RATE), RATE)
  const graph = createAudioGraph(ctx, 1)
  graph.master.disconnect()
  graph.master.connect(ctx.destination)
  const synth = new Synth(graph)
  act(synth, ctx)
  for (const [second, action] of later)
    ctx.suspend(second).then(() => {
      action(synth, ctx)
      ctx.resume()
    })
  return (await ctx.startRendering()).getChannelData(0)
}

function part(samples: Float32Array, from: number, to = samples.length / RATE) {
  return samples.subarray(Math.round(from * RATE), Math.round(to * RATE))
}

function loudest(samples: Float32Array): number {
  return samples.reduce((most, sample) => Math.max(most, Math.abs(sample)), 0)
}

function level(samples: Float32Array): number {
  return Math.sqrt(samples.reduce((sum, sample) => sum + sample * sample, 0) / samples.length)
}

/** What a tablet's speaker leaves of a recording. */
async function throughSmallSpeaker(samples: Float32Array<ArrayBuffer>) {
  const ctx = new OfflineAudioContext(1, samples.length, RATE)
  const source = ctx.createBufferSource()
  source.buffer = ctx.createBuffer(1, samples.length, RATE)
  source.buffer.copyToChannel(samples, 0)
  const filters = [1, 2].map(() => new BiquadFilterNode(ctx, { type: 'highpass', frequency: 400 }))
  connectInRow(source, ...filters, ctx.destination)
  source.start()
  return (await ctx.startRendering()).getChannelData(0)
}

/** How far two recordings lie apart; the browser itself may round a sample differently. */
function difference(one: Float32Array, other: Float32Array): number {
  return loudest(one.map((sample, index) => sample - other[index]))
}

/** The largest step between neighbouring samples: a jump of the level stands out in it. */
function largestJump(samples: Float32Array): number {
  return samples.reduce(
    (most, sample, index) => Math.max(most, Math.abs(sample - (samples[index - 1] ?? sample))),
    0,
  )
}

describe('Synth', () => {
  it.each([0.001, 0.01, 0.03, 0.1, 0.17, 0.4])(
    'releases without a click after %f s',
    async (length) => {
      const samples = await record(1, (synth) => synth.triggerFrequency(110, 0.1, length))
      expect(largestJump(samples)).toBeLessThan(0.035 * VOICE_PEAK_GAIN)
      expect(loudest(part(samples, 0.1 + Math.max(length, 0.008) + 0.21))).toBe(0)
    },
  )

  it('fades from the level that the decay has reached', async () => {
    const held = await record(0.5, (synth) => synth.triggerFrequency(440, 0))
    const released = await record(0.5, (synth) => synth.triggerFrequency(440, 0, 0.1))
    expect(difference(part(released, 0, 0.099), part(held, 0, 0.099))).toBeLessThan(1e-6)
    const ratio = level(part(released, 0.1, 0.105)) / level(part(held, 0.1, 0.105))
    expect(ratio).toBeGreaterThan(0.75)
  })

  it('holds sixteen voices and takes the oldest for the next', async () => {
    await record(0.1, (synth) => {
      synth.triggerPitch(60, 'edo12', 0, 5)
      expect(synth.getActiveVoiceCount()).toBe(0)
      const first = synth.triggerPitch(60, 'edo12')
      for (let count = 0; count < 16; count += 1) synth.triggerPitch(61, 'edo12')
      expect([synth.getActiveVoiceCount(), first.released]).toEqual([16, true])
      synth.releaseAll()
      expect(synth.getActiveVoiceCount()).toBe(0)
    })
  })

  it('tunes by fine cents, and takes any pitch', async () => {
    await record(0.1, (synth) => {
      const raised = synth.triggerPitch(69, 'edo12', 0, 1, 96, 100)
      expect(raised.hz).toBeCloseTo(synth.triggerPitch(70, 'edo12').hz, 9)
      expect(() => synth.triggerPitch(Number.MAX_SAFE_INTEGER, 'edo12')).not.toThrow()
    })
  })

  it('is silent 0.2 s after Stop, whatever was scheduled', async () => {
    const melody: Act = (synth) => {
      synth.triggerPitch(60, 'edo12', 0)
      for (let beat = 0; beat < 12; beat += 1) {
        synth.triggerPitch(60 + beat, 'edo12', beat / 4, 0.5)
        synth.triggerClick(beat / 4)
        synth.triggerDrum(beat % 2 ? 'clap' : 'kick', beat / 4)
      }
    }
    const playing = await record(3, melody)
    const stopped = await record(3, melody, [[1.1, (synth) => synth.silence()]])
    expect(difference(part(stopped, 0, 1.09), part(playing, 0, 1.09))).toBeLessThan(1e-6)
    expect(level(part(playing, 1.3))).toBeGreaterThan(0.05)
    expect(largestJump(part(stopped, 1.09))).toBeLessThan(0.1)
    expect(loudest(part(stopped, 1.305))).toBe(0)
  })

  it('plays on after Stop', async () => {
    const samples = await record(2, (synth) => synth.triggerPitch(60, 'edo12', 0, 2), [
      [0.5, (synth) => synth.silence()],
      [1, (synth) => synth.triggerPitch(60, 'edo12')],
    ])
    expect(loudest(part(samples, 0.75, 0.99))).toBe(0)
    expect(level(part(samples, 1.2))).toBeGreaterThan(0.03)
  })

  it('plays a drum that small speakers let through as well as a clap', async () => {
    const heard = async (kind: 'kick' | 'clap') =>
      level(await throughSmallSpeaker(await record(0.4, (synth) => synth.triggerDrum(kind, 0))))
    const belowClapDb = 20 * Math.log10((await heard('clap')) / (await heard('kick')))
    expect(belowClapDb).toBeLessThan(3)
  })

  it('sounds the same in Safari 14, where connecting answers nothing', async () => {
    const everything: Act = (synth) => {
      synth.triggerPitch(60, 'edo12', 0, 0.2)
      synth.triggerClick(0.4)
      for (const kind of ['kick', 'clap', 'shaker'] as const) synth.triggerDrum(kind, 0.6)
    }
    const modern = await record(1, everything)
    const { connect } = AudioNode.prototype
    vi.spyOn(AudioNode.prototype, 'connect').mockImplementation(function (
      this: AudioNode,
      ...to: unknown[]
    ) {
      Reflect.apply(connect, this, to)
      return undefined as unknown as AudioNode
    })
    const old = await record(1, everything)
    vi.restoreAllMocks()
    expect(loudest(old)).toBeGreaterThan(0.1)
    expect(difference(old, modern)).toBeLessThan(1e-6)
  })
})

describe('AudioGraph', () => {
  async function playLoud(ctx: OfflineAudioContext) {
    const graph = createAudioGraph(ctx, 1)
    const synth = new Synth(graph)
    for (let p = 50; p < 66; p += 1) synth.triggerPitch(p, 'edo12', 0.1, 1, 127)
    for (const time of [0.1, 0.2, 0.3]) synth.triggerClick(time)
    const buffer = await ctx.startRendering()
    return { graph, loudest: loudest(buffer.getChannelData(0)) }
  }

  it('never sends more than its ceiling', async () => {
    const { loudest } = await playLoud(new OfflineAudioContext(1, RATE, RATE))
    expect(loudest).toBeGreaterThan(0.3)
    expect(loudest).toBeLessThanOrEqual(Math.fround(CEILING_GAIN))
  })

  it('does without a clipper where the platform has none', async () => {
    const ctx = new OfflineAudioContext(1, RATE, RATE)
    Object.assign(ctx, { createWaveShaper: undefined })
    const { graph, loudest } = await playLoud(ctx)
    expect(graph.clipper).toBeNull()
    expect(loudest).toBeGreaterThan(0.3)
  })

  it('keeps the volume within bounds', () => {
    const graph = createAudioGraph(new OfflineAudioContext(1, 1, RATE), Number.NaN)
    expect(graph.getMasterGain()).toBe(0.25)
    expect([1.5, -0.2, Number.NaN].map(graph.setMasterGain)).toEqual([1, 0, 0.25])
    expect(graph.getMasterGain()).toBe(0.25)
  })
})

describe('the rendered piece', () => {
  // Every note ends before the next begins, so that each has a first sample.
  const piece: Piece = {
    ...createPiece({ time: { stepValue: '1/4', tempo: { bpm: 97, per: '1/4' } } }),
    sections: {
      A: {
        melody: [57, 64, 69, 76].map((p, index) => ({
          p,
          step: index * 4,
          len: index + 1,
          vel: 127 - index * 20,
        })),
        bass: [],
      },
    },
  }
  const stepSec = stepSecondsFor(piece)

  it('has the notes of the played one at the same samples and as loud', async () => {
    const notes = timeline(piece, 'melody').map(({ p, step, len, vel }) => ({
      p,
      vel,
      start: step * stepSec,
      length: len * stepSec * NOTE_GATE,
    }))
    const rendered = renderPieceAudio(piece).left
    const played = await record(rendered.length / RATE, (synth) => {
      for (const { p, vel, start, length } of notes)
        synth.triggerPitch(p, piece.pitchSystem, start, length, vel)
    })
    for (const { start, length } of notes) {
      const firstSample = (samples: Float32Array) =>
        part(samples, start - 0.05).findIndex((sample) => sample !== 0)
      expect(Math.abs(firstSample(rendered) - firstSample(played))).toBeLessThanOrEqual(1)
      for (let time = start; time + 0.05 < start + length; time += 0.05) {
        const [own, live] = [rendered, played].map((samples) =>
          level(part(samples, time, time + 0.05)),
        )
        const decibels = 20 * Math.log10(own / (live * DEFAULT_VOLUME * CEILING_GAIN))
        expect(Math.abs(decibels)).toBeLessThan(1)
      }
    }
  })
})
