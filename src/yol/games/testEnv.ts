import { levelRows } from '@tuvo/theory'
import { vi } from 'vitest'
import type { PitchItem, PlayPitchesCallbacks } from '../../audio'
import type { GameEnv } from '../kit/types'

/** What the step scene gives a game, for tests. Every tune is over at once and kept in `heard`. */
export function makeTestEnv(level = 'kutu') {
  const heard: number[][] = []
  const env = {
    audio: {
      playPitches(items: PitchItem[], _system: string, { onEnd }: PlayPitchesCallbacks = {}) {
        heard.push(items.map(({ p }) => p))
        setTimeout(() => onEnd?.(true))
      },
      playPieceOnce: vi.fn(),
      preview: vi.fn(),
      stop: vi.fn(),
    },
    rows: levelRows(level, 'major'),
    system: 'edo12',
    stepSec: 0.25,
    bpm: 90,
    isDone: false,
    autoPlayMs: undefined,
    help: 0,
    ctl: {
      say: vi.fn(),
      playing: vi.fn(),
      done: vi.fn(),
      silenceReader: vi.fn(),
      activity: vi.fn(),
      feedback: vi.fn(),
    },
    onOk: vi.fn(),
    onNo: vi.fn(),
  } satisfies GameEnv
  return { env, heard }
}
