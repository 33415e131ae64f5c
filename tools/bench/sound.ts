/*
 * Measures how fast the sound code renders and how steadily it plays. One long piece goes through
 * the app's own WAV render and through the browser's offline audio graph, both reported as seconds
 * of music per second of work. A short loop is then played live twice, with the thread free and
 * with it blocked, and the start times of its notes are compared with an even row. The
 * measurements run one after another, so they don't slow each other.
 */
import {
  createAudioGraph,
  NOTE_GATE,
  playPiece,
  renderPieceAudio,
  Synth,
  stepSecondsFor,
} from '@tuvo/dsp'
import { createPiece, type Piece, type PieceNote, type SectionLetter, timeline } from '@tuvo/kiremo'

const SAMPLE_RATE = 44100
const letters: SectionLetter[] = ['A', 'B', 'C', 'D']

/** A melody in two parts on every step. */
function melody(lowest: number): PieceNote[] {
  // The first part stays within lowest to lowest + 11 and the second an octave above that, so they
  // never share a pitch. With lowest 57, step 3 gives 57 + 3 = 60 and 57 + 12 + 9 = 78.
  return Array.from({ length: 16 }, (_, step) => [
    { p: lowest + ((step * 5) % 12), step, len: 1, vel: 96 },
    { p: lowest + 12 + ((step * 7) % 12), step, len: 1, vel: 80 },
  ]).flat()
}

/** Four sections, played twice: three minutes. */
const longPiece: Piece = {
  ...createPiece({ time: { stepValue: '1/4', tempo: { bpm: 42, per: '1/4' } } }),
  sections: Object.fromEntries(
    letters.map((letter, index) => [letter, { melody: melody(57 + index), bass: [] }]),
  ),
  order: [...letters, ...letters],
}

function secondsSince(startedAt: number): number {
  return (performance.now() - startedAt) / 1000
}

function measureRender(): number {
  const startedAt = performance.now()
  const { durationSec } = renderPieceAudio(longPiece)
  // Music rendered per second of work: 180 seconds rendered in 2 make 90.
  return durationSec / secondsSince(startedAt)
}

async function measureBrowser(): Promise<number> {
  const stepSec = stepSecondsFor(longPiece)
  const seconds = longPiece.order.length * longPiece.time.cycleSteps * stepSec
  const ctx = new OfflineAudioContext(1, seconds * SAMPLE_RATE, SAMPLE_RATE)
  const synth = new Synth(createAudioGraph(ctx))
  const notes = timeline(longPiece, 'melody')
  // Step by step, as live playback hands them over: all at once, the browser is far slower.
  for (let first = 0; first * stepSec < seconds; first += 1) {
    // Each turn of the loop has its own first, so a callback that runs much later still schedules
    // its own step.
    const schedule = () => {
      for (const { p, step, len, vel } of notes.filter((note) => note.step === first))
        synth.triggerPitch(p, longPiece.pitchSystem, step * stepSec, len * stepSec * NOTE_GATE, vel)
    }
    // Step 0 is scheduled before rendering starts, as there is no earlier moment to suspend at.
    // The others are handed over 0.1 s ahead of their time.
    if (first === 0) schedule()
    else
      ctx.suspend(first * stepSec - 0.1).then(() => {
        schedule()
        // Without this the rendering would stay suspended and startRendering would never finish.
        ctx.resume()
      })
  }
  const startedAt = performance.now()
  await ctx.startRendering()
  return seconds / secondsSince(startedAt)
}

/** Blocks the page's thread for 80 ms at a time, with short pauses between. */
function blockThread(): () => void {
  const block = () => {
    const until = performance.now() + 80
    while (performance.now() < until);
    // Set again after each block, so timer holds the newest id and the returned function cancels
    // the right one.
    timer = setTimeout(block, 10)
  }
  let timer = setTimeout(block, 10)
  return () => clearTimeout(timer)
}

/** The largest distance of a sounding note from its place in the steady row of steps. */
async function measureTiming(): Promise<number> {
  const piece: Piece = {
    ...createPiece(),
    sections: {
      A: {
        melody: Array.from({ length: 16 }, (_, step) => ({ p: 60, step, len: 1, vel: 96 })),
        bass: [],
      },
    },
  }
  const synth = new Synth(createAudioGraph(new AudioContext(), 0))
  const starts: number[] = []
  // Bound before the method is replaced: the wrapper would otherwise call itself.
  const triggerPitch = synth.triggerPitch.bind(synth)
  synth.triggerPitch = (...note) => {
    const voice = triggerPitch(...note)
    starts.push(voice.startedAt)
    return voice
  }
  const playback = playPiece(synth, { mode: 'loop', getPiece: () => piece })
  await new Promise((resolve) => setTimeout(resolve, 10_000))
  playback.stop()
  const stepSec = stepSecondsFor(piece)
  // The index counts as the step number, which holds because the melody has one note on every
  // step. With steps of 0.25 s and a first note at 1.000, a fifth note at 2.003 is 0.003 s off.
  return Math.max(...starts.map((time, step) => Math.abs(time - starts[0] - step * stepSec)))
}

export default async function measure(): Promise<[string, string][]> {
  const times = (speed: number) => `${Math.round(speed)} times real time`
  const milliseconds = (seconds: number) => `${(seconds * 1000).toFixed(3)} ms`
  const ownSpeed = measureRender()
  const browserSpeed = await measureBrowser()
  const idleError = await measureTiming()
  const unblock = blockThread()
  const blockedError = await measureTiming()
  unblock()
  return [
    ['WAV render of a 3-minute piece', times(ownSpeed)],
    ["The same voices in the browser's offline audio graph", times(browserSpeed)],
    ['Largest timing error of a step', milliseconds(idleError)],
    [
      'Largest timing error with the thread blocked for 80 ms at a time',
      milliseconds(blockedError),
    ],
  ]
}
