import type { LessonPack } from '@tuvo/lessons'
import { levelRows } from '@tuvo/theory'
import { vi } from 'vitest'
import {
  type GameAudio,
  type Loop,
  lengthOf,
  type PitchItem,
  type PlayPitchesCallbacks,
  type TimedSound,
} from '../../audio'
import type { GameEnv } from '../kit/types'

/** Sound for tests: it makes none, lasts its time, and keeps what it was asked for. */
function makeTestAudio() {
  const heard: (number | string)[][] = []
  let timers: ReturnType<typeof setTimeout>[] = []
  let stopLoop: (() => void) | undefined
  const after = (seconds: number, action: () => void) =>
    timers.push(setTimeout(action, seconds * 1000))
  const stop = () => {
    for (const timer of timers) clearTimeout(timer)
    timers = []
    const end = stopLoop
    stopLoop = undefined
    end?.()
  }
  const runLoop = ({ steps, stepSec, soundsAt, onStep, onPass }: Loop) => {
    let count = 0
    const next = () => {
      const step = count % steps
      const pass = Math.floor(count / steps)
      soundsAt(step, pass)
      onStep?.(step, pass, performance.now())
      count += 1
      after(stepSec(), () => {
        if (step === steps - 1) onPass?.(pass)
        if (stopLoop) next()
      })
    }
    next()
  }
  const audio = {
    play: vi.fn<GameAudio['play']>((sounds: readonly TimedSound[], _system, options = {}) => {
      const { onBegin, onStep, onEnd, lengthSec = lengthOf(sounds) } = options
      stop()
      heard.push(sounds.map(({ p, drum }) => drum ?? p))
      onBegin?.(performance.now())
      sounds.forEach(({ at }, index) => void after(at, () => onStep?.(index)))
      after(lengthSec, () => {
        timers = []
        onEnd?.(true)
      })
    }),
    playPitches(items: PitchItem[], _system: string, { onEnd }: PlayPitchesCallbacks = {}) {
      heard.push(items.map(({ p }) => p))
      setTimeout(() => onEnd?.(true))
    },
    playPieceOnce: vi.fn(),
    performPiece: vi.fn<GameAudio['performPiece']>(),
    loop: vi.fn<GameAudio['loop']>((_system, loop) => {
      stop()
      stopLoop = () => loop.onStop?.()
      runLoop(loop)
    }),
    preview: vi.fn(),
    drum: vi.fn(),
    hold: vi.fn(() => vi.fn()),
    isPlaying: () => timers.length > 0,
    stop: vi.fn(stop),
  }
  return { audio, heard }
}

/** What the step scene gives a game, for tests. All that it played is kept in `heard`. */
export function makeTestEnv(level = 'kutu') {
  const { audio, heard } = makeTestAudio()
  const env = {
    audio,
    rows: levelRows(level, 'major'),
    system: 'edo12',
    stepSec: 0.25,
    bpm: 90,
    isDone: false,
    autoPlayMs: undefined,
    help: 0,
    ctl: {
      say: vi.fn(),
      helpWith: vi.fn(),
      playing: vi.fn(),
      done: vi.fn(),
      silenceReader: vi.fn(),
      activity: vi.fn(),
      feedback: vi.fn(),
    },
    onOk: vi.fn(),
    onNo: vi.fn(),
  } satisfies GameEnv
  /** All that a game is given besides its configuration. */
  const given = { env, play: [], week: 1, pack: { level, scaleId: 'major' } as LessonPack }
  return { env, given, heard }
}
