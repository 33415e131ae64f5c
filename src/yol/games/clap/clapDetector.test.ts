import { seededRandom } from '@tuvo/kiremo'
import { expect, test } from 'vitest'
import { createClapDetector, FRAME_SAMPLES } from './clapDetector'

const RATE = 44100
const POLL_MS = 15

type Sound = (sec: number) => number

/** What the detector hears in two seconds of a sound, read as the microphone is. */
function clapsIn(sound: Sound): number[] {
  const random = seededRandom(7)
  const room = Float32Array.from({ length: RATE * 2 }, (_, at) => {
    return (random() - 0.5) * 0.002 + sound(at / RATE)
  })
  const detector = createClapDetector()
  const found: number[] = []
  for (let ms = 30; ms < 1980; ms += POLL_MS) {
    const end = Math.round((ms / 1000) * RATE)
    const clap = detector.feed(room.subarray(end - FRAME_SAMPLES, end), ms)
    if (clap !== undefined) found.push(clap)
  }
  return found
}

const hiss = seededRandom(3)
const clapAt =
  (...starts: number[]): Sound =>
  (sec) =>
    starts.reduce((sum, start) => {
      const since = sec - start
      return since < 0 ? sum : sum + (hiss() - 0.5) * Math.exp(-since / 0.012)
    }, 0)

const toneAt = (start: number, hertz: number, riseSec: number, fallSec: number): Sound => {
  return (sec) => {
    const since = sec - start
    if (since < 0) return 0
    const swell = Math.min(1, since / riseSec) * Math.exp(-since / fallSec)
    return 0.4 * swell * Math.sin(2 * Math.PI * hertz * sec)
  }
}

test('hears claps where they are, not where it is sure of them', () => {
  const found = clapsIn(clapAt(0.4, 0.65, 1.15))
  expect(found).toHaveLength(3)
  for (const [index, sec] of [0.4, 0.65, 1.15].entries())
    expect(Math.abs(found[index] - sec * 1000)).toBeLessThanOrEqual(POLL_MS + 1)
})

test.each<[string, Sound]>([
  ['silence', () => 0],
  ['a voice', toneAt(0.5, 260, 0.08, 0.6)],
  ['a note that rings', toneAt(0.5, 880, 0.003, 0.9)],
  ['a rush that stays', (sec) => (sec > 0.5 ? (hiss() - 0.5) * 0.5 : 0)],
])('%s is no clap', (_, sound) => {
  expect(clapsIn(sound)).toEqual([])
})

test('an echo right after a clap is none', () => {
  expect(clapsIn(clapAt(0.5, 0.62))).toHaveLength(1)
})
